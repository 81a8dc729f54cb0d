/** The IDs of the history entries that were skipped when the user went back. */
const skippedBackwards = new Set<unknown>();

/**
 * Skips an entry of the browser's history whose screen is unknown. After a reload, the app finds the screens by their
 * addresses, and some screens have none.
 */
export function skipHistoryEntryWithoutScreen(): void {
  const id = (history.state as { id?: string } | null)?.id;
  // The first time, the user must come from a newer entry, and is going back. The next time, the user returns.
  const isGoingForward = skippedBackwards.delete(id);
  if (isGoingForward) return history.forward();
  skippedBackwards.add(id);
  history.back();
}
