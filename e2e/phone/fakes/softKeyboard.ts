import type { Device, Emit } from './device';
import { isInput, type View } from './views';

type Shown = { endCoordinates?: { screenY: number } };
type Fire = (view: View, event: string) => void;

/** Points, without the system's bar below the keyboard. */
const HEIGHT = 300;
/** Milliseconds that the keyboard needs on iOS to slide in or out. */
const SLIDE_TIME = 250;

/** The keyboard on the screen. It is open while a text field has the focus. */
export class SoftKeyboard {
  /** The upper edge of the keyboard on the screen. Infinity while the keyboard is closed. */
  top = Infinity;
  /** The text field that has the focus. */
  private focusedInput: View | undefined;

  constructor(
    private readonly device: Device,
    private readonly fire: Fire,
    private readonly emit: Emit,
  ) {}

  /** Updates the position after an event of the keyboard. Tests may send such events themselves. */
  handleEvent(event: string, payload: unknown): void {
    if (/^keyboard(Will|Did)Show$/.test(event)) this.top = (payload as Shown).endCoordinates!.screenY;
    if (/^keyboard(Will|Did)Hide$/.test(event)) this.top = Infinity;
  }

  /** Opens or closes the keyboard when a text field gets or loses the focus. Only one field can have it. */
  handleFocusEvent(view: View, event: string): void {
    if (!isInput(view)) return;
    const before = this.focusedInput;
    if (event === 'topFocus') {
      this.focusedInput = view;
      if (before && before.tag !== view.tag) this.fire(before, 'topBlur');
      else if (!before) this.slide('Show');
    }
    if (event === 'topBlur' && before?.tag === view.tag) this.loseFocus();
  }

  /** Closes the keyboard if its text field is no longer mounted. */
  update(isMounted: (view: View) => boolean): void {
    if (this.focusedInput && !isMounted(this.focusedInput)) this.loseFocus();
  }

  /** True if the keyboard is open for this text field. */
  belongsTo = ({ tag }: View): boolean => this.focusedInput?.tag === tag;

  /** The user closes the keyboard, with the back key or with a tap outside the field. */
  dismiss(): void {
    if (this.focusedInput) this.fire(this.focusedInput, 'topBlur');
  }

  /** The text field loses the focus. Closes the keyboard, unless another field gets the focus at once. */
  private loseFocus(): void {
    this.focusedInput = undefined;
    this.device.clock.after(0, () => {
      if (!this.focusedInput) this.slide('Hide');
    });
  }

  /** Sends the events of an opening or closing keyboard. Android sends only one, iOS one before and one after. */
  private slide(step: 'Show' | 'Hide'): void {
    const { system, screen, insets, clock } = this.device;
    const height = step === 'Show' ? HEIGHT + (system === 'ios' ? insets.bottom : 0) : 0;
    const screenY = step === 'Show' ? screen.height - insets.bottom - HEIGHT : screen.height;
    const endCoordinates = { screenX: 0, screenY, width: screen.width, height };
    const sendEvent = (moment: 'Will' | 'Did') =>
      this.emit(`keyboard${moment}${step}`, { endCoordinates, duration: SLIDE_TIME, easing: 'keyboard' });
    if (system === 'android') {
      clock.after(0, () => sendEvent('Did'));
      return;
    }
    clock.after(0, () => sendEvent('Will'));
    clock.after(SLIDE_TIME, () => sendEvent('Did'));
  }
}
