/** A place on the screen that can tell what lies in it: an element of a page, or a native view. */
type Place = { parentElement: Place | null; contains(other: Place | null): boolean };
type Press = { x: number; y: number; time: number; target: Place };

/** Milliseconds from one press to the next that still belongs to the same double tap. */
export const DOUBLE_TAP_MS = 400;
/** How far apart the two presses may be, in points, both across and down. */
export const MAX_TAP_DISTANCE = 24;

const backButtons = new WeakSet<object>();

/** The ref of a button that goes back. */
export function markBackButton(button: object | null): void {
  if (button) backButtons.add(button);
}

const isInBackButton = (place: Place | null): boolean =>
  !!place && (backButtons.has(place) || isInBackButton(place.parentElement));

/**
 * Finds the second taps of a double tap that would hit what the first has just opened. A tap is meant for what
 * stood there when the double tap began, so the second counts only where that control still is under the finger.
 * The back button is the same in every screen: whoever taps it twice goes back twice.
 */
export function createStrayTapDetector() {
  let first: (Press & { control: Place; isOnBack: boolean }) | undefined;
  return {
    /** `control` is what the press is on. */
    isStray(press: Press, control: Place): boolean {
      const isOnBack = isInBackButton(press.target);
      const isSecond =
        first &&
        press.time - first.time < DOUBLE_TAP_MS &&
        Math.abs(press.x - first.x) < MAX_TAP_DISTANCE &&
        Math.abs(press.y - first.y) < MAX_TAP_DISTANCE;
      if (isSecond && !first?.control.contains(press.target) && !(first?.isOnBack && isOnBack)) return true;
      first = { ...press, control, isOnBack };
      return false;
    },
    /** The press was no tap: it has scrolled. */
    forget(): void {
      first = undefined;
    },
  };
}
