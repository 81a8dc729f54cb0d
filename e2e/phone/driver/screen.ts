import { inspect } from 'node:util';

import { Finger, type Touch } from './finger';
import { findButtonsUnderBars, findLayoutFaults } from './layoutFaults';
import { matches, shownTexts, shownViews, unnamedControls, type Query } from './queries';
import type { Device } from '../fakes/device';
import type { Renderer } from '../fakes/renderer';
import { flatten, isInput, isScrollView, isSwitch, type Placed, type View } from '../fakes/views';
import type { Point } from '../layout/geometry';
import { isSideways } from '../layout/scrolling';

/** All times are milliseconds on the phone's clock. */
const STEP = 50;
const PATIENCE = 20_000;
/** The user's pause after an action: long enough for a transition or a sheet to end. */
const PAUSE = 600;
/** How far a finger moves that scrolls, in points. */
const DRAG = -80;

/** How long a list takes to stop under a finger. */
const SCROLL = 300;

type Reached = { placed: Placed; touch: Touch };

/** Values from the app's context have its prototypes, which `assert.deepEqual` would count as a difference. */
export const copyOut = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value));

/** What a user sees and does on the screen. */
export abstract class Screen {
  abstract readonly device: Device;
  abstract get renderer(): Renderer;
  private edits = 0;
  private readonly resting: object[] = [];
  private spot: Point = { x: 0, y: 0 };

  /** Lets time pass on the phone. It takes next to none in reality. */
  abstract wait(milliseconds: number): Promise<void>;

  protected pause = () => this.wait(PAUSE);

  /** Lets time pass until `read` gives something, and returns that. */
  async waitFor<Value>(read: () => Value, what = String(read)): Promise<NonNullable<Value>> {
    for (let waited = 0; waited <= PATIENCE; waited += STEP) {
      const value = read();
      if (value) return value;
      await this.wait(STEP);
    }
    throw new Error(`Waited in vain for ${what}. The screen shows: ${this.texts().join(' | ')}`);
  }

  texts(): string[] {
    return shownTexts(this.renderer.roots);
  }

  /** What takes a tap, but has no role or no name for a screen reader. */
  unnamedControls(): string[] {
    return unnamedControls(this.renderer.roots);
  }

  /** Texts that cannot be read whole, and buttons that are cut off or under the system's bars. */
  layoutFaults(): string[] {
    return findLayoutFaults(this.renderer, this.device);
  }

  /** The views that fit right now. With `includeHidden`, also those that screen readers pass over. */
  findAll(query: Query, { includeHidden = false } = {}): View[] {
    const placed = (includeHidden ? flatten : shownViews)(this.renderer.roots);
    return placed.map(({ view }) => view).filter((view) => matches(query, view));
  }

  shows(query: Query): boolean {
    return this.findAll(query).length > 0;
  }

  /** Waits for a view. Of several it gives the last, which lies on top. */
  see(query: Query): Promise<View> {
    return this.waitFor(() => this.findAll(query).at(-1), inspect(query));
  }

  async seeNo(query: Query): Promise<void> {
    await this.waitFor(() => !this.shows(query), `${inspect(query)} to go`);
  }

  /** Taps the last view that fits, or the one at `index`. With `times`, faster than the app can answer. All taps are on one spot. */
  async tap(query: Query, { index = -1, times = 1, holdFor = 1, pause = PAUSE } = {}): Promise<void> {
    const { placed, touch } = await this.reach(query, () => true, index);
    for (let done = 0; done < times; done += 1) {
      if (isSwitch(placed.view)) this.flip(placed.view);
      else await this.press(touch, holdFor);
    }
    this.spot = touch.point;
    await this.wait(pause);
    const [covered] = pause < PAUSE ? [] : findButtonsUnderBars(this.renderer, this.device);
    if (covered) throw new Error(`After a tap on ${inspect(query)} ${covered}.`);
  }

  /** Lays a finger down that stays while others tap. */
  async rest(query: Query): Promise<void> {
    const { touch } = await this.reach(query);
    this.resting.push(this.touch(touch, 'Start'));
  }

  /** Taps once more where the last tap was, whatever lies there now. */
  async tapSameSpot(): Promise<void> {
    const touch = new Finger(this.renderer).touchAt(this.spot);
    if (touch) await this.press(touch);
    await this.pause();
  }

  /** Replaces the text of an input. */
  async type(query: Query, text: string): Promise<void> {
    const { placed } = await this.reach(query, (found) => isInput(found) && found.props.editable !== false);
    const { view } = placed;
    this.renderer.fire(view, 'topFocus');
    this.edits += 1;
    const kept = text.slice(0, Number(view.props.maxLength ?? Infinity));
    this.renderer.fire(view, 'topChange', { text: kept, eventCount: this.edits });
    await this.pause();
    const finger = new Finger(this.renderer);
    if (!this.renderer.keyboard.isFor(view) || !finger.isUnderKeyboard(placed)) return;
    if (!finger.bringIntoSight(placed))
      throw new Error(`The keyboard covers ${inspect(query)}, for which it is up.`);
    await this.wait(SCROLL);
  }

  /** Scrolls the list or page around a view with a finger that sets out there: down to `offset`, or to its end. */
  async scroll(query: Query, offset = Infinity, { pause = PAUSE } = {}): Promise<void> {
    const { placed, touch } = await this.reach(query);
    const { view, ancestors } = placed;
    const list = [...ancestors, view].findLast((each) => isScrollView(each) && !isSideways(each));
    if (!list) throw new Error(`Nothing scrolls around ${inspect(query)}.`);
    this.touch(touch, 'Start');
    this.touch(touch, 'Move', DRAG);
    // A view that has taken the touch holds all lists in it still.
    if (ancestors.slice(0, ancestors.indexOf(list)).some(({ tag }) => tag === this.renderer.touchHolder?.tag))
      throw new Error(`The touch on ${inspect(query)} was taken, and the list stands still.`);
    this.renderer.scrolling.drag(list, { y: offset });
    // Android takes the touch away from the app as soon as something scrolls.
    this.touch(touch, this.device.system === 'android' ? 'Cancel' : 'End', DRAG);
    await this.wait(pause);
  }

  /** Sends any event of a native view: `fire({ type: 'RNCViewPager' }, 'topPageSelected', { position: 1 })`. */
  async fire(query: Query, event: string, payload?: object): Promise<void> {
    this.renderer.fire(await this.see(query), event, payload);
    await this.pause();
  }

  /** The arguments of each command of that name that a view got through its ref: `play`, `scrollTo` … */
  commands(name: string): unknown[][] {
    return copyOut(this.renderer.commands.filter((each) => each.name === name).map(({ args }) => args));
  }

  /** Waits until a finger can touch what fits, and scrolls to it if need be. */
  private async reach(query: Query, isSuited = (_view: View) => true, index = -1): Promise<Reached> {
    const finger = new Finger(this.renderer);
    let placed: Placed | undefined;
    for (let waited = 0; waited <= PATIENCE; waited += STEP) {
      placed = shownViews(this.renderer.roots)
        .filter(({ view }) => isSuited(view) && matches(query, view))
        .at(index);
      const touch = placed && finger.aim(placed);
      if (touch) return { placed: placed!, touch };
      if (placed && finger.bringIntoSight(placed)) await this.wait(SCROLL);
      else if (placed && finger.isUnderKeyboard(placed)) {
        this.renderer.keyboard.dismiss();
        await this.wait(SCROLL);
      } else await this.wait(STEP);
    }
    const reason = placed ? finger.obstacleOf(placed) : `the screen shows: ${this.texts().join(' | ')}`;
    throw new Error(`No finger reaches ${inspect(query)}: ${reason}`);
  }

  private async press(touch: Touch, holdFor = 1): Promise<void> {
    this.touch(touch, 'Start');
    await this.wait(holdFor);
    this.touch(touch, 'End');
  }

  private flip(view: View): void {
    const { value, on, disabled, enabled } = view.props;
    if (disabled !== true && enabled !== false)
      this.renderer.fire(view, 'topChange', { value: !(on ?? value) });
  }

  /** One step of a finger that is `y` points below the spot on which the touch began. */
  private touch({ target, point, local }: Touch, step: 'Start' | 'Move' | 'End' | 'Cancel', y = 0): object {
    const place = { pageX: point.x, pageY: point.y + y, locationX: local.x, locationY: local.y + y };
    const identifier = this.resting.length;
    const finger = { identifier, target: target.tag, timestamp: this.device.clock.now, ...place };
    const touches = step === 'Start' || step === 'Move' ? [...this.resting, finger] : this.resting;
    this.renderer.fire(target, `topTouch${step}`, { ...finger, touches, changedTouches: [finger] });
    return finger;
  }
}
