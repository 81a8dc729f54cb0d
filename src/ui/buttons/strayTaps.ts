/** A place on the screen that can tell what lies in it: an element of a page, or a native view. */
type Place<Target> = { contains: (other: Target) => boolean };
type Press<Target> = { x: number; y: number; time: number; target: Target };

/** Milliseconds from one press to the next that still belongs to the same double tap. */
export const DOUBLE_TAP = 400;
/** How far apart the two presses may be, in points, both across and down. */
export const SPOT = 24;

/**
 * Finds the second taps of a double tap that would hit what the first has just opened. A tap is meant for what
 * stood there when the double tap began, so the second counts only where that control still is under the finger.
 */
export function watchDoubleTaps<Target>() {
  let first: (Press<Target> & { control: Place<Target> }) | undefined;
  return {
    /** `control` is what the press is on. */
    isStray(press: Press<Target>, control: Place<Target>): boolean {
      const isSecond =
        first &&
        press.time - first.time < DOUBLE_TAP &&
        Math.abs(press.x - first.x) < SPOT &&
        Math.abs(press.y - first.y) < SPOT;
      if (isSecond && !first?.control.contains(press.target)) return true;
      first = { ...press, control };
      return false;
    },
    /** The press was no tap: it has scrolled. */
    forget(): void {
      first = undefined;
    },
  };
}
