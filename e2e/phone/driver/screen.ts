import { inspect } from 'node:util';

import { Finger, type Touch } from './finger';
import { findButtonsUnderBars, findLayoutFaults } from './layoutFaults';
import { matches, getVisibleTexts, shownViews, unnamedControls, type Query } from './queries';
import type { Device } from '../fakes/device';
import type { Renderer } from '../fakes/renderer';
import { flatten, isInput, isScrollView, isSwitch, type PlacedView, type View } from '../fakes/views';
import type { Point } from '../layout/geometry';
import { isSideways } from '../layout/scrolling';

// All times are milliseconds on the phone's own clock: see `fakes/clock.ts`.

const CHECK_INTERVAL = 50;
const TIMEOUT = 20_000;
/** The pause after each action of the user. Within this time, a transition or the animation of a sheet ends. */
const PAUSE = 600;
/** How far a finger moves to scroll, in points. It moves up, so the value is negative. */
const DRAG_DISTANCE = -80;

/** The time after which a list has stopped scrolling. */
const SCROLL_TIME = 300;

type Reached = { placed: PlacedView; touch: Touch };

/**
 * Copies a value that comes from the app. The app runs in a JavaScript context of its own, with its own `Object` and `Array`.
 * `assert.deepEqual` would count that as a difference.
 */
export const copyFromApp = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value));

/** The screen of a simulated phone. Its methods do what a user does, and read what a user sees. */
export abstract class Screen {
  abstract readonly device: Device;
  abstract get renderer(): Renderer;
  private edits = 0;
  /** The fingers that stay on the screen: see `holdFinger`. */
  private readonly heldFingers: object[] = [];
  private lastTapPoint: Point = { x: 0, y: 0 };

  /** Lets time pass on the phone's clock. In reality this takes almost no time. */
  abstract wait(milliseconds: number): Promise<void>;

  protected pause = () => this.wait(PAUSE);

  /**
   * Lets time pass until `read` returns something, and returns that. `what` describes the result for the message of a
   * failure.
   */
  async waitFor<Value>(read: () => Value, what = String(read)): Promise<NonNullable<Value>> {
    for (let waited = 0; waited <= TIMEOUT; waited += CHECK_INTERVAL) {
      const value = read();
      if (value) return value;
      await this.wait(CHECK_INTERVAL);
    }
    throw new Error(`Waited in vain for ${what}. The screen shows: ${this.texts().join(' | ')}`);
  }

  texts(): string[] {
    return getVisibleTexts(this.renderer.roots);
  }

  /** Returns the buttons that a screen reader can't announce, because they have no role or no name. */
  unnamedControls(): string[] {
    return unnamedControls(this.renderer.roots);
  }

  /** Returns texts that the user can't read completely, and buttons that are cut off or under a bar of the system. */
  layoutFaults(): string[] {
    return findLayoutFaults(this.renderer, this.device);
  }

  /** Returns all views that match now, without waiting. `includeHidden` adds those that are hidden from screen readers. */
  findAll(query: Query, { includeHidden = false } = {}): View[] {
    const { roots } = this.renderer;
    const placedViews = includeHidden ? flatten(roots) : shownViews(roots);
    return placedViews.map(({ view }) => view).filter((view) => matches(query, view));
  }

  shows(query: Query): boolean {
    return this.findAll(query).length > 0;
  }

  /** Waits for a view. If several match, it returns the last one, which is above the others. */
  see(query: Query): Promise<View> {
    return this.waitFor(() => this.findAll(query).at(-1), inspect(query));
  }

  /** Waits until no view matches any more. */
  async seeNo(query: Query): Promise<void> {
    await this.waitFor(() => !this.shows(query), `${inspect(query)} to go`);
  }

  /**
   * Taps the last view that matches, or the one at `index`. With `times` it taps the same point several times, faster than
   * the app can react.
   */
  async tap(query: Query, { index = -1, times = 1, holdFor = 1, pause = PAUSE } = {}): Promise<void> {
    const { placed, touch } = await this.reach(query, () => true, index);
    for (let done = 0; done < times; done += 1) {
      if (isSwitch(placed.view)) this.flip(placed.view);
      else await this.press(touch, holdFor);
    }
    this.lastTapPoint = touch.point;
    await this.wait(pause);
    // After a shorter pause, an animation may still be running.
    if (pause < PAUSE) return;
    const [covered] = findButtonsUnderBars(this.renderer, this.device);
    if (covered) throw new Error(`After a tap on ${inspect(query)} ${covered}.`);
  }

  /** Puts a finger on a view, and leaves it there while other fingers tap. */
  async holdFinger(query: Query): Promise<void> {
    const { touch } = await this.reach(query);
    this.heldFingers.push(this.touch(touch, 'Start'));
  }

  /** Taps the point of the last tap again. There may be another view now. */
  async tapSameSpot(): Promise<void> {
    const touch = new Finger(this.renderer).touchAt(this.lastTapPoint);
    if (touch) await this.press(touch);
    await this.pause();
  }

  /** Replaces the text of an input. */
  async type(query: Query, text: string): Promise<void> {
    const { placed } = await this.reach(query, (found) => isInput(found) && found.props.editable !== false);
    const { view } = placed;
    this.renderer.fire(view, 'topFocus');
    this.edits += 1;
    const allowedText = text.slice(0, Number(view.props.maxLength ?? Infinity));
    this.renderer.fire(view, 'topChange', { text: allowedText, eventCount: this.edits });
    await this.pause();
    const finger = new Finger(this.renderer);
    if (!this.renderer.keyboard.belongsTo(view) || !finger.isUnderKeyboard(placed)) return;
    if (!finger.bringIntoSight(placed))
      throw new Error(`The keyboard covers ${inspect(query)}, for which it is up.`);
    await this.wait(SCROLL_TIME);
  }

  /** Scrolls the list around a view down to `offset`, or to its end. The finger starts on the view. */
  async scroll(query: Query, offset = Infinity, { pause = PAUSE } = {}): Promise<void> {
    const { placed, touch } = await this.reach(query);
    const { view, ancestors } = placed;
    const list = [...ancestors, view].findLast((each) => isScrollView(each) && !isSideways(each));
    if (!list) throw new Error(`Nothing scrolls around ${inspect(query)}.`);
    this.touch(touch, 'Start');
    this.touch(touch, 'Move', DRAG_DISTANCE);
    // If a view around the list handles the movement itself, for example to drag a sheet, the list doesn't scroll.
    const viewsAroundList = ancestors.slice(0, ancestors.indexOf(list));
    if (viewsAroundList.some(({ tag }) => tag === this.renderer.touchHolder?.tag))
      throw new Error(`The touch on ${inspect(query)} was taken, and the list stands still.`);
    this.renderer.scrolling.drag(list, { y: offset });
    // Android cancels the touch for the app as soon as a list scrolls.
    this.touch(touch, this.device.system === 'android' ? 'Cancel' : 'End', DRAG_DISTANCE);
    await this.wait(pause);
  }

  /** Sends an event from a native view: `fire({ type: 'RNCViewPager' }, 'topPageSelected', { position: 1 })`. */
  async fire(query: Query, event: string, payload?: object): Promise<void> {
    this.renderer.fire(await this.see(query), event, payload);
    await this.pause();
  }

  /** Returns the arguments of each command with this name, such as "scrollTo". The app sends commands through refs. */
  commands(name: string): unknown[][] {
    return copyFromApp(this.renderer.commands.filter((each) => each.name === name).map(({ args }) => args));
  }

  /** Waits until a finger can touch a matching view. Scrolls to the view or closes the keyboard if necessary. */
  private async reach(query: Query, isSuited = (_view: View) => true, index = -1): Promise<Reached> {
    const finger = new Finger(this.renderer);
    let placed: PlacedView | undefined;
    for (let waited = 0; waited <= TIMEOUT; waited += CHECK_INTERVAL) {
      placed = shownViews(this.renderer.roots)
        .filter(({ view }) => isSuited(view) && matches(query, view))
        .at(index);
      const touch = placed && finger.aim(placed);
      if (touch) return { placed: placed!, touch };
      if (placed && finger.bringIntoSight(placed)) await this.wait(SCROLL_TIME);
      else if (placed && finger.isUnderKeyboard(placed)) {
        this.renderer.keyboard.dismiss();
        await this.wait(SCROLL_TIME);
      } else await this.wait(CHECK_INTERVAL);
    }
    const reason = placed ? finger.describeObstacle(placed) : `the screen shows: ${this.texts().join(' | ')}`;
    throw new Error(`No finger reaches ${inspect(query)}: ${reason}`);
  }

  private async press(touch: Touch, holdFor = 1): Promise<void> {
    this.touch(touch, 'Start');
    await this.wait(holdFor);
    this.touch(touch, 'End');
  }

  /** Turns a switch on or off. */
  private flip(view: View): void {
    const { value, on, disabled, enabled } = view.props;
    if (disabled !== true && enabled !== false)
      this.renderer.fire(view, 'topChange', { value: !(on ?? value) });
  }

  /** Sends one event of a touch to the app. `y` is how far the finger has moved down since the start of the touch. */
  private touch({ target, point, local }: Touch, step: 'Start' | 'Move' | 'End' | 'Cancel', y = 0): object {
    const position = { pageX: point.x, pageY: point.y + y, locationX: local.x, locationY: local.y + y };
    const identifier = this.heldFingers.length;
    const finger = { identifier, target: target.tag, timestamp: this.device.clock.now, ...position };
    const touches = step === 'Start' || step === 'Move' ? [...this.heldFingers, finger] : this.heldFingers;
    this.renderer.fire(target, `topTouch${step}`, { ...finger, touches, changedTouches: [finger] });
    return finger;
  }
}
