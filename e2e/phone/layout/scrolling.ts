import type { Point, Frame } from './geometry';
import type { Layout } from './layout';
import type { Device } from '../fakes/device';
import type { SoftKeyboard } from '../fakes/softKeyboard';
import { isScrollView, type View } from '../fakes/views';

type Fire = (view: View, event: string, payload: object) => void;

const START: Point = { x: 0, y: 0 };

export const isSideways = ({ props }: View) => props.flexDirection === 'row';

/** Where the lists and pages stand that scroll, and those that one leafs through. */
export class Scrolling {
  private readonly offsets = new Map<number, Point>();
  private readonly pages = new Map<number, number>();

  constructor(
    private readonly device: Device,
    private readonly layout: Layout,
    private readonly keyboard: SoftKeyboard,
    private readonly fire: Fire,
  ) {}

  offsetOf(view: View): Point {
    if (!isScrollView(view)) return START;
    return this.limit(
      view,
      this.offsets.get(view.tag) ?? (view.props.contentOffset as Point | undefined) ?? START,
    );
  }

  pageOf = ({ tag, props }: View): number => this.pages.get(tag) ?? Number(props.initialPage ?? 0);

  /** Events that a walk sends move a view too. */
  note(view: View, event: string, payload: { contentOffset?: Point; position?: number }): void {
    if (event === 'topScroll' && payload.contentOffset) this.offsets.set(view.tag, payload.contentOffset);
    if (event === 'topPageSelected') this.pages.set(view.tag, payload.position!);
  }

  /** Scrolls with a finger, as far as there is something. */
  drag(view: View, to: Partial<Point>): void {
    const events = ['topScrollBeginDrag', 'topScroll', 'topScrollEndDrag', 'topMomentumScrollEnd'];
    // On iOS the list takes the touch from what is pressed in it. Android cancels the touch.
    this.moveTo(view, to, events, this.device.system === 'android');
  }

  private moveTo(view: View, to: Partial<Point>, events: string[], responderIgnoreScroll = true): void {
    const offset = this.limit(view, { ...this.offsetOf(view), ...to });
    const [size, layoutMeasurement] = [this.contentOf(view), this.layout.frameOf(view)];
    const contentSize = { width: size.width, height: size.height };
    const place = { contentOffset: offset, contentSize, layoutMeasurement, zoomScale: 1 };
    for (const event of events) this.fire(view, event, { ...place, responderIgnoreScroll });
  }

  /** A command of the app to a list or a pager. */
  obey(view: View, name: string, [x, y]: unknown[]): void {
    // A pager tells of another page as soon as it begins to turn.
    if (name.startsWith('setPage') && x !== this.pageOf(view))
      this.fire(view, 'topPageSelected', { position: x });
    if (!isScrollView(view) || !name.startsWith('scrollTo')) return;
    const end = isSideways(view) ? { x: Infinity } : { y: Infinity };
    const to = this.limit(
      view,
      name === 'scrollToEnd' ? { ...START, ...end } : { x: Number(x), y: Number(y) },
    );
    const from = this.offsetOf(view);
    if (to.x !== from.x || to.y !== from.y) this.moveTo(view, to, ['topScroll', 'topMomentumScrollEnd']);
  }

  /** iOS puts the refresh control before the content. */
  private contentOf = (view: View): Frame => this.layout.frameOf(view.children.at(-1));

  /** The nearest offset that the content allows. */
  limit(view: View, { x, y }: Point): Point {
    const [content, frame] = [this.contentOf(view), this.layout.frameOf(view)];
    const within = (offset: number, most: number) => Math.min(Math.max(offset, 0), Math.max(most, 0));
    const hidden = view.props.automaticallyAdjustKeyboardInsets
      ? this.device.screen.height - this.keyboard.top
      : 0;
    const below = content.height - frame.height + Math.max(hidden, 0);
    return { x: within(x, content.width - frame.width), y: within(y, below) };
  }
}
