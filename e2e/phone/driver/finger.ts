import type { Renderer } from '../fakes/renderer';
import { isScrollView, isText, reactPropsOf, textOf, type Placed, type View } from '../fakes/views';
import type { Point, Frame } from '../layout/geometry';
import { isSideways } from '../layout/scrolling';

/** Where a finger goes down, and the view that gets its touch. */
export type Touch = { point: Point; target: View; local: Point };

/** Shares of a view's width and height at which it may be touched: its middle, or else beside the buttons in it. */
const SPOTS = [0.5, 0.1, 0.9, 0.3, 0.7, 0.05].flatMap((y) => [0.5, 0.1, 0.9].map((x) => [x, y] as const));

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
    const part = this.openPartOf(wanted);
    if (!part) return undefined;
    const { x, y, width, height } = part;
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

  isUnderKeyboard = (wanted: Placed): boolean =>
    middleOf(this.renderer.stage.frameOf(wanted)).y > this.renderer.keyboard.top;

  /** What keeps a finger from a view. */
  obstacleOf(wanted: Placed): string {
    const { width, height } = this.renderer.stage.frameOf(wanted);
    if (width < 1 || height < 1) return `it is ${width} wide and ${height} high`;
    const part = this.openPartOf(wanted);
    if (!part)
      return this.isUnderKeyboard(wanted)
        ? 'the keyboard covers it'
        : 'it is off the screen, or under a bar of the system';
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

  private openPartOf(wanted: Placed): Frame | undefined {
    const { stage } = this.renderer;
    const [whole, part] = [stage.frameOf(wanted), stage.openPartOf(wanted)];
    const isEnough = (side: 'width' | 'height') => part[side] >= Math.max(Math.min(STRIP, whole[side]), 1);
    return isEnough('width') && isEnough('height') ? part : undefined;
  }

  private isMeant({ target }: Touch, { view, ancestors }: Placed): boolean {
    const line = [...this.renderer.ancestorsOf(target), target];
    const button = pressedBy([...ancestors, view]);
    return button ? pressedBy(line)?.tag === button.tag : line.some(({ tag }) => tag === view.tag);
  }
}
