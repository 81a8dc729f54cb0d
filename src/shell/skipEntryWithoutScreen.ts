/**
 * The IDs of the history entries that the user has skipped on the way back. They can be reached again by going forward.
 */
const skippedBackwards = new Set<unknown>();

/**
 * Skips an entry of the browser's history that has no screen. After a reload, the app finds the screen of an entry by
 * its address, and some screens have no address. Call this when the user reaches such an entry with the browser's back
 * or forward button. The first time, the user must be going back, so this goes back further. The next time, the user
 * returns from there, so this goes forward.
 */
export function skipHistoryEntryWithoutScreen(): void {
  const id = (history.state as { id?: string } | null)?.id;
  const isGoingForward = skippedBackwards.delete(id);
  if (isGoingForward) return history.forward();
  skippedBackwards.add(id);
  history.back();
}
