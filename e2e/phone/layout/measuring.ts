import { boundsOf, combine, IDENTITY, move, transformOf, type Matrix, type Frame } from './geometry';
import type { Box, Layout } from './layout';
import type { Scrolling } from './scrolling';
import type { View } from '../fakes/views';

const NOTHING: Frame = { x: 0, y: 0, width: 0, height: 0 };

/** What the app's own code learns of places, which knows nothing of animations under way. */
export class Measuring {
  constructor(
    private readonly layout: Layout,
    private readonly scrolling: Scrolling,
  ) {}

  /** On the window, as it looks there. */
  inWindow = (view: View): Frame => this.rectOf(view, undefined, true) ?? NOTHING;

  /** Within a view around it, wherever both have been scrolled or moved to. */
  within = (view: View, outer: View): Frame | undefined => this.rectOf(view, outer, false);

  private rectOf(view: View, outer: View | undefined, isMoved: boolean): Frame | undefined {
    const own = this.layout.boxOf(view);
    let matrix: Matrix = IDENTITY;
    for (let box: Box | undefined = own; box; box = box.parent) {
      if (box.view.props.display === 'none') return undefined;
      const isEnd = outer ? box.view.tag === outer.tag : !box.parent;
      const { x, y } = isEnd ? NOTHING : box.frame;
      const offset = isMoved && box !== own ? this.scrolling.offsetOf(box.view) : NOTHING;
      const transform = isMoved ? transformOf(box.view.props, box.frame) : IDENTITY;
      matrix = combine(move(x, y), transform, move(-offset.x, -offset.y), matrix);
      if (isEnd) return boundsOf(matrix, own!.frame);
    }
    return undefined;
  }
}
