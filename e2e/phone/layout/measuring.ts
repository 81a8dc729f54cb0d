import {
  getTransformedBounds,
  combineTransforms,
  IDENTITY,
  move,
  getStyleTransform,
  type Matrix,
  type Frame,
} from './geometry';
import type { Box, Layout } from './layout';
import type { Scrolling } from './scrolling';
import type { View } from '../fakes/views';

const EMPTY_FRAME: Frame = { x: 0, y: 0, width: 0, height: 0 };

/**
 * Measures views for the app's own code, for example for `measureInWindow`. As on phones, the results don't contain running
 * animations. `Stage` knows where views really are on the screen.
 */
export class Measuring {
  constructor(
    private readonly layout: Layout,
    private readonly scrolling: Scrolling,
  ) {}

  /** Returns the position of a view in the window, after scrolling and transforms. */
  inWindow = (view: View): Frame => this.measure(view, undefined, { includesScrolling: true }) ?? EMPTY_FRAME;

  /** Returns the position of a view in another view that contains it. Scrolling and transforms don't count. */
  within = (view: View, outer: View): Frame | undefined =>
    this.measure(view, outer, { includesScrolling: false });

  /** Adds up the positions of a view and the views around it, up to `outer` or to the window. */
  private measure(
    view: View,
    outer: View | undefined,
    { includesScrolling }: { includesScrolling: boolean },
  ): Frame | undefined {
    const measuredBox = this.layout.boxOf(view);
    let matrix: Matrix = IDENTITY;
    for (let box: Box | undefined = measuredBox; box; box = box.parent) {
      if (box.view.props.display === 'none') return undefined;
      const isOutermost = outer ? box.view.tag === outer.tag : !box.parent;
      const { x, y } = isOutermost ? EMPTY_FRAME : box.frame;
      // The scroll position of a list moves its content, not the list itself.
      const hasScrolledContent = includesScrolling && box !== measuredBox;
      const offset = hasScrolledContent ? this.scrolling.offsetOf(box.view) : EMPTY_FRAME;
      const transform = includesScrolling ? getStyleTransform(box.view.props, box.frame) : IDENTITY;
      matrix = combineTransforms(move(x, y), transform, move(-offset.x, -offset.y), matrix);
      if (isOutermost) return getTransformedBounds(matrix, measuredBox!.frame);
    }
    return undefined;
  }
}
