import type { Device, Emit } from './device';
import { isInput, type View } from './views';

type Shown = { endCoordinates?: { screenY: number } };
type Fire = (view: View, event: string) => void;

/** Points, from the bar that the system has below it. */
const HEIGHT = 300;
/** Milliseconds in which iOS slides it in or out. */
const SLIDE = 250;

/** The keyboard on the screen. It is up while a text field has the focus. */
export class SoftKeyboard {
  /** How far down the screen is free. */
  top = Infinity;
  private field: View | undefined;

  constructor(
    private readonly device: Device,
    private readonly fire: Fire,
    private readonly emit: Emit,
  ) {}

  /** The system's own events move it, also those that a walk sends. */
  note(event: string, payload: unknown): void {
    if (/^keyboard(Will|Did)Show$/.test(event)) this.top = (payload as Shown).endCoordinates!.screenY;
    if (/^keyboard(Will|Did)Hide$/.test(event)) this.top = Infinity;
  }

  /** Only one field has the focus. */
  follow(view: View, event: string): void {
    if (!isInput(view)) return;
    const before = this.field;
    if (event === 'topFocus') {
      this.field = view;
      if (before && before.tag !== view.tag) this.fire(before, 'topBlur');
      else if (!before) this.move('Show');
    }
    if (event === 'topBlur' && before?.tag === view.tag) this.leave();
  }

  /** A field that goes takes the keyboard with it. */
  update(isThere: (view: View) => boolean): void {
    if (this.field && !isThere(this.field)) this.leave();
  }

  isFor = ({ tag }: View): boolean => this.field?.tag === tag;

  /** The user puts it away: with the back key, or with a tap beside the field. */
  dismiss(): void {
    if (this.field) this.fire(this.field, 'topBlur');
  }

  private leave(): void {
    this.field = undefined;
    this.device.clock.after(0, () => !this.field && this.move('Hide'));
  }

  private move(step: 'Show' | 'Hide'): void {
    const { system, screen, insets, clock } = this.device;
    const height = step === 'Show' ? HEIGHT + (system === 'ios' ? insets.bottom : 0) : 0;
    const screenY = step === 'Show' ? screen.height - insets.bottom - HEIGHT : screen.height;
    const endCoordinates = { screenX: 0, screenY, width: screen.width, height };
    const tell = (moment: 'Will' | 'Did') =>
      this.emit(`keyboard${moment}${step}`, { endCoordinates, duration: SLIDE, easing: 'keyboard' });
    if (system === 'android') return void clock.after(0, () => tell('Did'));
    clock.after(0, () => tell('Will'));
    clock.after(SLIDE, () => tell('Did'));
  }
}
