import type { Point, Frame } from './geometry';
import type { Layout } from './layout';
import type { Device } from '../fakes/device';
import type { SoftKeyboard } from '../fakes/softKeyboard';
import { isScrollView, type View } from '../fakes/views';

type Fire = (view: View, event: string, payload: object) => void;

const START: Point = { x: 0, y: 0 };

/** True for lists that scroll horizontally. */
export const isSideways = ({ props }: View) => props.flexDirection === 'row';

/** Knows the scroll positions of all lists, and the current pages of all pagers. Pagers show one of several pages. */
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
    return this.clampOffset(
      view,
      this.offsets.get(view.tag) ?? (view.props.contentOffset as Point | undefined) ?? START,
    );
  }

  pageOf = ({ tag, props }: View): number => this.pages.get(tag) ?? Number(props.initialPage ?? 0);

  /** Updates the position of a list or pager after one of its events. Tests may send such events themselves. */
  handleEvent(view: View, event: string, payload: { contentOffset?: Point; position?: number }): void {
    if (event === 'topScroll' && payload.contentOffset) this.offsets.set(view.tag, payload.contentOffset);
    if (event === 'topPageSelected') this.pages.set(view.tag, payload.position!);
  }

  /** Scrolls a list with a finger, but not beyond its end. */
  drag(view: View, to: Partial<Point>): void {
    const events = ['topScrollBeginDrag', 'topScroll', 'topScrollEndDrag', 'topMomentumScrollEnd'];
    // If the finger started on a button in the list, scrolling must not press it. On iOS React Native takes care of that when
    // it receives the scroll event. On Android the system cancels the touch, so React Native ignores the event.
    this.moveTo(view, to, events, this.device.system === 'android');
  }

  private moveTo(view: View, to: Partial<Point>, events: string[], responderIgnoreScroll = true): void {
    const offset = this.clampOffset(view, { ...this.offsetOf(view), ...to });
    const { width, height } = this.contentOf(view);
    const payload = {
      contentOffset: offset,
      contentSize: { width, height },
      layoutMeasurement: this.layout.frameOf(view),
      zoomScale: 1,
      responderIgnoreScroll,
    };
    for (const event of events) this.fire(view, event, { ...payload });
  }

  /** Carries out a command that the app sends to a list or a pager, such as "scrollTo" or "setPage". */
  runCommand(view: View, name: string, [x, y]: unknown[]): void {
    // A pager reports the new page when its animation begins.
    if (name.startsWith('setPage') && x !== this.pageOf(view))
      this.fire(view, 'topPageSelected', { position: x });
    if (!isScrollView(view) || !name.startsWith('scrollTo')) return;
    const end = isSideways(view) ? { x: Infinity } : { y: Infinity };
    const to = this.clampOffset(
      view,
      name === 'scrollToEnd' ? { ...START, ...end } : { x: Number(x), y: Number(y) },
    );
    const from = this.offsetOf(view);
    if (to.x !== from.x || to.y !== from.y) this.moveTo(view, to, ['topScroll', 'topMomentumScrollEnd']);
  }

  /** Returns the frame of a list's content. That is the last child: on iOS the control for refreshing comes before it. */
  private contentOf = (view: View): Frame => this.layout.frameOf(view.children.at(-1));

  /** Returns the nearest scroll position that is possible with the list's content. */
  clampOffset(view: View, { x, y }: Point): Point {
    const [content, frame] = [this.contentOf(view), this.layout.frameOf(view)];
    const clamp = (offset: number, maximum: number) => Math.min(Math.max(offset, 0), Math.max(maximum, 0));
    // With this prop, a list can scroll further by the height of the keyboard.
    const keyboardHeight = view.props.automaticallyAdjustKeyboardInsets
      ? this.device.screen.height - this.keyboard.top
      : 0;
    const maximumY = content.height - frame.height + Math.max(keyboardHeight, 0);
    return { x: clamp(x, content.width - frame.width), y: clamp(y, maximumY) };
  }
}
