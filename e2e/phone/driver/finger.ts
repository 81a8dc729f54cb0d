import type { Renderer } from '../fakes/renderer';
import { isScrollView, isText, reactPropsOf, textOf, type Placed, type View } from '../fakes/views';
import type { Point, Frame } from '../layout/geometry';
import { isSideways } from '../layout/scrolling';

/** Where a finger goes down, and the view that gets its touch. */
export type Touch = { point: Point; target: View; local: Point };

/** Shares of a view's width and height at which it may be touched: its middle, or else beside the buttons in it. */
const SPOTS = [0.5, 0.1, 0.9, 0.3, 0.7].flatMap((y) => [0.5, 0.1, 0.9].map((x) => [x, y] as const));

/** Of what is cut off, that much has to be left for a finger. */
const STRIP = 8;

const middleOf = ({ x, y, width, height }: Frame): Point => ({ x: x + width / 2, y: y + height / 2 });

/** The view whose press a touch within would be. */
const pressedBy = (line: View[]) =>
  line.findLast((view) => {
    const { onClick, onPress, onResponderRelease } = reactPropsOf(view);
    return onClick || onPress || (isText(view) && onResponderRelease);
  });

/** Knows what a finger can do on the screen as it is now. */
export class Finger {
  constructor(private readonly renderer: Renderer) {}

  /** The touch that means this view, if it lies open somewhere. */
  aim(wanted: Placed): Touch | undefined {
    const { stage } = this.renderer;
    const [whole, { x, y, width, height }] = [stage.frameOf(wanted), stage.visiblePartOf(wanted)];
    if (width < Math.min(STRIP, whole.width) || height < Math.min(STRIP, whole.height)) return undefined;
    if (width < 1 || height < 1) return undefined;
    const points = SPOTS.map(([across, down]) => ({ x: x + across * width, y: y + down * height }));
    return points.map((point) => this.touchAt(point)).find((touch) => touch && this.isMeant(touch, wanted));
  }

  /** Scrolls what is around a view until it is in sight, as far as that is possible. Tells whether anything moved. */
  bringIntoSight({ view, ancestors }: Placed): boolean {
    const { stage, scrolling } = this.renderer;
    let hasMoved = false;
    for (const [index, list] of ancestors.entries()) {
      if (!isScrollView(list) || list.props.scrollEnabled === false) continue;
      const [own, room] = [
        stage.frameOf({ view, ancestors }),
        stage.frameOf({ view: list, ancestors: ancestors.slice(0, index) }),
      ];
      const [middle, centre, from] = [middleOf(own), middleOf(room), scrolling.offsetOf(list)];
      const axis = isSideways(list) ? 'x' : 'y';
      const to = scrolling.limit(list, { ...from, [axis]: from[axis] + middle[axis] - centre[axis] });
      if (to[axis] === from[axis]) continue;
      scrolling.drag(list, to);
      hasMoved = true;
    }
    return hasMoved;
  }

  /** What keeps a finger from a view. */
  obstacleOf(wanted: Placed): string {
    const { width, height } = this.renderer.stage.frameOf(wanted);
    if (width < 1 || height < 1) return `it is ${width} wide and ${height} high`;
    const part = this.renderer.stage.visiblePartOf(wanted);
    if (part.width < 1 || part.height < 1)
      return this.renderer.stage.keyboardTop < Infinity
        ? 'the keyboard covers it'
        : 'it is not on the screen';
    const cover = this.touchAt(middleOf(part))?.target;
    return `${cover?.type} "${cover && textOf(cover).trim().slice(0, 60)}" covers it`;
  }

  touchAt(point: Point): Touch | undefined {
    const target = this.renderer.viewAt(point);
    if (!target) return undefined;
    const { x, y } = this.renderer.stage.frameOf({
      view: target,
      ancestors: this.renderer.ancestorsOf(target),
    });
    return { point, target, local: { x: point.x - x, y: point.y - y } };
  }

  private isMeant({ target }: Touch, { view, ancestors }: Placed): boolean {
    const line = [...this.renderer.ancestorsOf(target), target];
    const button = pressedBy([...ancestors, view]);
    return button ? pressedBy(line)?.tag === button.tag : line.some(({ tag }) => tag === view.tag);
  }
}
