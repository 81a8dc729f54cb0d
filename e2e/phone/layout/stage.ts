import {
  transformPoint,
  getTransformedBounds,
  combineTransforms,
  intersectFrames,
  invertTransform,
  move,
  getStyleTransform,
  type Matrix,
  type Point,
  type Frame,
} from './geometry';
import type { Box, Layout } from './layout';
import { widthOf } from './lines';
import type { Scrolling } from './scrolling';
import { clipsContent, isContainer, layersOf, type Layer } from './stacking';
import type { AnimatedNodes } from '../fakes/animatedNodes';
import { INSETS, type Device, type Insets } from '../fakes/device';
import type { SoftKeyboard } from '../fakes/softKeyboard';
import { flatten, isText, type PlacedView, type View } from '../fakes/views';

const ORIGIN: Point = { x: 0, y: 0 };

/** True if the point is in the frame. `hitSlop` enlarges the frame at each side. */
function isInside(point: Point, { x, y, width, height }: Frame, hitSlop?: unknown): boolean {
  const { left = 0, right = 0, top = 0, bottom = 0 } = (hitSlop ?? {}) as Partial<Insets>;
  const isInsideX = point.x >= x - left && point.x < x + width + right;
  const isInsideY = point.y >= y - top && point.y < y + height + bottom;
  return isInsideX && isInsideY;
}

/** Knows where views really are on the screen, after scrolling and animations, and which view gets a touch. */
export class Stage {
  constructor(
    private readonly device: Device,
    private readonly layout: Layout,
    private readonly scrolling: Scrolling,
    private readonly animated: AnimatedNodes,
    private readonly keyboard: SoftKeyboard,
  ) {}

  /** Returns the position of a view on the screen. Parts that are cut off or covered count, too. */
  frameOf({ view, ancestors }: PlacedView): Frame {
    const box = this.layout.boxOf(view);
    if (box) return getTransformedBounds(this.matrixOf(box), box.frame);
    // A text inside another text has no box. Its position is that of its letters in the first line.
    const paragraph = this.layout.boxOf(ancestors.findLast((each) => this.layout.boxOf(each))!)!;
    const textViews = new Set(flatten([view]).map((each) => each.view));
    const allLetters = this.layout.typesetter.placeLetters(paragraph.view, paragraph.frame);
    const letters = allLetters.filter(({ owner }) => textViews.has(owner));
    const [{ x, y, height } = { ...ORIGIN, height: 0 }] = letters;
    const width = widthOf(letters.filter((letter) => letter.y === y));
    return getTransformedBounds(combineTransforms(this.matrixOf(paragraph), move(x, y)), { width, height });
  }

  /** The part of the screen that is not covered by bars of the system or the keyboard. */
  private get reachableScreen(): Frame {
    const { system, screen, insets } = this.device;
    // Only Android's bar with three buttons gets taps. The thin line at the bottom of other phones lets them through.
    const hasButtons = system === 'android' && insets.bottom >= INSETS.android.bottom;
    const bottom = Math.min(screen.height - (hasButtons ? insets.bottom : 0), this.keyboard.top);
    return { x: 0, y: insets.top, width: screen.width, height: bottom - insets.top };
  }

  /** Returns the part of a view that a finger can reach: no bar or keyboard covers it, and no view around it cuts it off. */
  findReachablePart({ view, ancestors }: PlacedView): Frame {
    let part = intersectFrames(this.frameOf({ view, ancestors }), this.reachableScreen);
    for (const each of [...ancestors, view]) {
      const box = this.layout.boxOf(each);
      if (box && !this.isOnScreen(box)) return { ...part, width: 0, height: 0 };
      if (box && each !== view && clipsContent(each))
        part = intersectFrames(part, getTransformedBounds(this.matrixOf(box), box.frame));
    }
    return part;
  }

  /** Returns the view in a container that gets a touch at this point. It searches from the uppermost view down. */
  viewAt(window: Box, point: Point): View | undefined {
    for (const layer of layersOf(window).reverse()) {
      const found = this.findTouchedView(layer, point);
      if (found) return found;
    }
    return undefined;
  }

  /** Returns the transform that converts a point in a view to a point on the screen. */
  private matrixOf({ view, frame, parent }: Box): Matrix {
    const own = combineTransforms(
      move(frame.x, frame.y),
      getStyleTransform(this.animated.propsOf(view), frame),
    );
    if (!parent) return own;
    const { x, y } = this.scrolling.offsetOf(parent.view);
    return combineTransforms(this.matrixOf(parent), move(-x, -y), own);
  }

  /** False for views that are mounted, but not on the screen: covered screens, and the other pages of a pager. */
  isOnScreen({ view, parent }: Box): boolean {
    if (view.props.display === 'none' || view.props.activityState === 0) return false;
    const isPage = parent?.view.type === 'RNCViewPager';
    return !isPage || parent.view.children[this.scrolling.pageOf(parent.view)]?.tag === view.tag;
  }

  /** Returns the view that gets a touch at this point: one inside this layer, the layer's own view, or none. */
  private findTouchedView({ box, origin }: Layer, point: Point): View | undefined {
    const { view, frame } = box;
    const props = this.animated.propsOf(view);
    // On iOS transparent views get no touches.
    const isTransparent = this.device.system === 'ios' && Number(props.opacity ?? 1) < 0.01;
    if (props.pointerEvents === 'none' || isTransparent || !this.isOnScreen(box)) return undefined;
    const toContainer = combineTransforms(
      move(origin.x + frame.x, origin.y + frame.y),
      getStyleTransform(props, frame),
    );
    const toView = invertTransform(toContainer);
    if (!toView) return undefined;
    const pointInView = transformPoint(toView, point);
    const isHit = isInside(pointInView, { ...frame, ...ORIGIN }, props.hitSlop);
    if (clipsContent(view) && !isHit) return undefined;
    if (props.pointerEvents !== 'box-only' && isContainer(view)) {
      const { x, y } = this.scrolling.offsetOf(view);
      const innerView = this.viewAt(box, { x: pointInView.x + x, y: pointInView.y + y });
      if (innerView) return innerView;
    }
    if (!isHit || props.pointerEvents === 'box-none') return undefined;
    // A link inside a text gets the touches on its letters.
    const touchedText = isText(view) ? this.letterAt(box, pointInView)?.owner : undefined;
    return touchedText ?? view;
  }

  private letterAt = ({ view, frame }: Box, point: Point) =>
    this.layout.typesetter.placeLetters(view, frame).find((letter) => isInside(point, letter));
}
