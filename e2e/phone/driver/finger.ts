import type { Renderer } from '../fakes/renderer';
import { isScrollView, isText, getReactProps, textOf, type PlacedView, type View } from '../fakes/views';
import type { Point, Frame } from '../layout/geometry';
import { isSideways } from '../layout/scrolling';

/** A touch at a point on the screen, and the view there. `local` is the same point, measured from the view's corner. */
export type Touch = { point: Point; target: View; local: Point };

/**
 * The points at which to try touching a view, as shares of its width and height. The first is its centre. The others are
 * for views that contain buttons, since a touch on such a button would press that instead.
 */
const TOUCH_POINTS = [0.5, 0.1, 0.9, 0.3, 0.7, 0.05].flatMap((y) =>
  [0.5, 0.1, 0.9].map((x) => [x, y] as const),
);

/** If a view is partly covered, this many points of its width and height must be free for a finger. */
const MIN_FREE_SIZE = 8;

const centerOf = ({ x, y, width, height }: Frame): Point => ({ x: x + width / 2, y: y + height / 2 });

/** Returns the view that a touch would press: the innermost of these nested views that handles presses. */
const findPressedView = (nestedViews: View[]) =>
  nestedViews.findLast((view) => {
    const { onClick, onPress, onResponderRelease } = getReactProps(view);
    return onClick || onPress || (isText(view) && onResponderRelease);
  });

/** Finds out where a finger can touch a view on the current screen, and what would get the touch. */
export class Finger {
  constructor(private readonly renderer: Renderer) {}

  /** Returns a touch that reaches this view. Returns undefined if the view is covered or off the screen. */
  aim(wanted: PlacedView): Touch | undefined {
    const freePart = this.openPartOf(wanted);
    if (!freePart) return undefined;
    const { x, y, width, height } = freePart;
    const points = TOUCH_POINTS.map(([shareX, shareY]) => ({
      x: x + shareX * width,
      y: y + shareY * height,
    }));
    return points.map((point) => this.touchAt(point)).find((touch) => touch && this.isMeant(touch, wanted));
  }

  /** Scrolls all lists around a view, to bring the view to their centre if possible. Returns true if a list has moved. */
  bringIntoSight({ view, ancestors }: PlacedView): boolean {
    const { stage, scrolling } = this.renderer;
    let hasMoved = false;
    for (const [index, list] of ancestors.entries()) {
      if (!isScrollView(list) || list.props.scrollEnabled === false) continue;
      const viewCenter = centerOf(stage.frameOf({ view, ancestors }));
      const listCenter = centerOf(stage.frameOf({ view: list, ancestors: ancestors.slice(0, index) }));
      const offset = scrolling.offsetOf(list);
      const axis = isSideways(list) ? 'x' : 'y';
      const wantedOffset = offset[axis] + viewCenter[axis] - listCenter[axis];
      const newOffset = scrolling.clampOffset(list, { ...offset, [axis]: wantedOffset });
      if (newOffset[axis] === offset[axis]) continue;
      scrolling.drag(list, newOffset);
      hasMoved = true;
    }
    return hasMoved;
  }

  isUnderKeyboard = (wanted: PlacedView): boolean =>
    centerOf(this.renderer.stage.frameOf(wanted)).y > this.renderer.keyboard.top;

  /** Describes why a finger can't touch a view, for the message of a failed test. */
  describeObstacle(wanted: PlacedView): string {
    const { width, height } = this.renderer.stage.frameOf(wanted);
    if (width < 1 || height < 1) return `it is ${width} wide and ${height} high`;
    const freePart = this.openPartOf(wanted);
    if (!freePart && this.isUnderKeyboard(wanted)) return 'the keyboard covers it';
    if (!freePart) return 'it is off the screen, or under a bar of the system';
    const cover = this.touchAt(centerOf(freePart))?.target;
    return `${cover?.type} "${cover && textOf(cover).trim().slice(0, 60)}" covers it`;
  }

  /** Returns the touch of a finger at this point of the screen, or undefined if no view is there. */
  touchAt(point: Point): Touch | undefined {
    const target = this.renderer.viewAt(point);
    if (!target) return undefined;
    const { x, y } = this.renderer.stage.frameOf({
      view: target,
      ancestors: this.renderer.ancestorsOf(target),
    });
    return { point, target, local: { x: point.x - x, y: point.y - y } };
  }

  /** Returns the part of a view that no bar, keyboard or list covers. Returns undefined if that is too small to touch. */
  private openPartOf(wanted: PlacedView): Frame | undefined {
    const { stage } = this.renderer;
    const whole = stage.frameOf(wanted);
    const freePart = stage.findReachablePart(wanted);
    const isLargeEnough = (side: 'width' | 'height') =>
      freePart[side] >= Math.max(Math.min(MIN_FREE_SIZE, whole[side]), 1);
    return isLargeEnough('width') && isLargeEnough('height') ? freePart : undefined;
  }

  /** True if the touch presses the same button as a touch on the wanted view. Without a button, it must hit the view. */
  private isMeant({ target }: Touch, { view, ancestors }: PlacedView): boolean {
    const touchedViews = [...this.renderer.ancestorsOf(target), target];
    const wantedButton = findPressedView([...ancestors, view]);
    if (wantedButton) return findPressedView(touchedViews)?.tag === wantedButton.tag;
    return touchedViews.some(({ tag }) => tag === view.tag);
  }
}
