// If the user taps a button twice by accident, the first tap may already open a screen. The second tap would then press
// a button of that screen. It is called a stray tap, and `useStrayTapGuard` makes the whole app ignore it.

/** An element of a web page, or a native view. */
type ElementLike = { parentElement: ElementLike | null; contains(other: ElementLike | null): boolean };
type Tap = { x: number; y: number; time: number; target: ElementLike };

/** The time between the two taps of a double tap is shorter than this, in milliseconds. */
export const DOUBLE_TAP_MS = 400;
/** How far apart the two taps of a double tap can be, in points, both horizontally and vertically. */
export const MAX_TAP_DISTANCE = 24;

const backButtons = new WeakSet<object>();

/**
 * Pass this as the `ref` of a button that goes back. Two quick taps on such buttons go back two screens, so the second
 * one is no stray tap.
 */
export function markBackButton(button: object | null): void {
  if (button) backButtons.add(button);
}

const isInBackButton = (element: ElementLike | null): boolean =>
  !!element && (backButtons.has(element) || isInBackButton(element.parentElement));

const isDoubleTap = (first: Tap, second: Tap) =>
  second.time - first.time < DOUBLE_TAP_MS &&
  Math.abs(second.x - first.x) < MAX_TAP_DISTANCE &&
  Math.abs(second.y - first.y) < MAX_TAP_DISTANCE;

/**
 * Creates a detector for stray taps. A stray tap is the second tap of a double tap, if it hits another control than the
 * first.
 */
export function createStrayTapDetector() {
  let previous: (Tap & { control: ElementLike; isOnBackButton: boolean }) | undefined;
  return {
    /** Call this for each tap. Returns true for a stray tap. `control` is the tapped button or input. */
    detectStrayTap(tap: Tap, control: ElementLike): boolean {
      const isOnBackButton = isInBackButton(tap.target);
      if (previous && isDoubleTap(previous, tap)) {
        const isOnSameControl = previous.control.contains(tap.target);
        // The back buttons of all screens are in the same position. Two taps on them are meant to go back two screens.
        const isOnBackButtonAgain = previous.isOnBackButton && isOnBackButton;
        const isStray = !isOnSameControl && !isOnBackButtonAgain;
        if (isStray) return true;
      }
      previous = { ...tap, control, isOnBackButton };
      return false;
    },
    /** Call this if the touch turns out to be a scroll gesture and no tap. */
    forgetPreviousTap(): void {
      previous = undefined;
    },
  };
}
