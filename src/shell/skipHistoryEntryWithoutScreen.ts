/** The IDs of the history entries that were skipped when the user went back. */
const skippedBackwards = new Set<unknown>();

/**
 * Skips the current entry of the browser's history, because its screen is unknown. After a reload, the app finds
 * screens only by their addresses, and some screens have no address.
 */
export function skipHistoryEntryWithoutScreen(): void {
  const id = (history.state as { id?: string } | null)?.id;
  // The user first comes to this entry with the back button, and the next time with the forward button.
  const isGoingForward = skippedBackwards.delete(id);
  if (isGoingForward) return history.forward();
  skippedBackwards.add(id);
  history.back();
}
