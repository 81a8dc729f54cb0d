// A double tap is meant for one control. But the first tap may open a screen or a dialog, and the second tap would then
// press whatever appears under the finger. Such a second tap is a stray tap, and the app ignores it. `useStrayTapGuard`
// applies this rule to the whole app.

/** An element of a web page, or a native view. */
type ElementLike = { parentElement: ElementLike | null; contains(other: ElementLike | null): boolean };
type Tap = { x: number; y: number; time: number; target: ElementLike };

/** Two taps count as a double tap if there are fewer milliseconds than this between them. */
export const DOUBLE_TAP_MS = 400;
/** How far apart the two taps of a double tap can be, in points, both horizontally and vertically. */
export const MAX_TAP_DISTANCE = 24;

const backButtons = new WeakSet<object>();

/** Pass this as the `ref` of a button that goes back. */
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
 * Creates a detector for stray taps. A stray tap is the second tap of a double tap whose first tap was on another
 * control. The first tap has then opened a screen or a dialog, and the second one hits it by accident.
 */
export function createStrayTapDetector() {
  let previous: (Tap & { control: ElementLike; isOnBackButton: boolean }) | undefined;
  return {
    /**
     * Call this for each tap. Returns true if it is a stray tap. `control` is the button, the input or the like that
     * was tapped.
     */
    detectStrayTap(tap: Tap, control: ElementLike): boolean {
      const isOnBackButton = isInBackButton(tap.target);
      if (previous && isDoubleTap(previous, tap)) {
        const isOnSameControl = previous.control.contains(tap.target);
        // All screens have their back button in the same position. A double tap there is meant to go back two screens.
        const isOnBackButtonAgain = previous.isOnBackButton && isOnBackButton;
        if (!isOnSameControl && !isOnBackButtonAgain) return true;
      }
      previous = { ...tap, control, isOnBackButton };
      return false;
    },
    /** Call this if the last touch has scrolled the screen, and was no tap after all. */
    forgetPreviousTap(): void {
      previous = undefined;
    },
  };
}
