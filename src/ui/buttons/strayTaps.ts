/** A place on the screen that can tell what lies in it: an element of a page, or a native view. */
type Place = { parentElement: Place | null; contains(other: Place | null): boolean };
type Point = { x: number; y: number };
type Press = Point & { time: number; target: Place };

/** Milliseconds from one press to the next that still belongs to the same double tap. */
export const DOUBLE_TAP = 400;
/** How far apart the two presses may be, in points, both across and down. */
export const SPOT = 24;
/** How far a finger may slip during a tap, in points. */
const SLIP = 10;

const backButtons = new WeakSet<object>();

/** The ref of a button that goes back. */
export function markBackButton(button: object | null): void {
  if (button) backButtons.add(button);
}

/**
 * Finds the second taps of a double tap that would hit what the first has just opened. A tap is meant for what
 * stood there when the double tap began, so the second counts only where that control still is under the finger.
 * The back button is the same in every screen: whoever taps it twice goes back twice.
 */
export function watchDoubleTaps() {
  let first: (Press & { control: Place; isOnBack: boolean }) | undefined;
  let finger: Point = { x: 0, y: 0 };

  return {
    /** `control` is what the press is on. */
    isStray(press: Press, control: Place): boolean {
      finger = press;
      const isOnBack = isInBackButton(press.target);
      const isSecond =
        first &&
        press.time - first.time < DOUBLE_TAP &&
        Math.abs(press.x - first.x) < SPOT &&
        Math.abs(press.y - first.y) < SPOT;
      if (isSecond && !first?.control.contains(press.target) && !(first?.isOnBack && isOnBack)) return true;
      first = { ...press, control, isOnBack };
      return false;
    },
    /** A finger that moves away from where it came down scrolls or drags, and has not tapped. */
    follow({ x, y }: Point): void {
      if (Math.hypot(x - finger.x, y - finger.y) > SLIP) first = undefined;
    },
    /** The system has taken the press over, for scrolling. */
    forget(): void {
      first = undefined;
    },
  };
}

const isInBackButton = (place: Place | null): boolean =>
  !!place && (backButtons.has(place) || isInBackButton(place.parentElement));
