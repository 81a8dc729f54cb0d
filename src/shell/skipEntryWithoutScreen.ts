/** The ids of skipped entries that lie ahead in the browser's history: the user has gone back past them. */
const skippedBackwards = new Set<unknown>();

/**
 * Leaves an entry of the browser's history that no longer has a screen. After a reload the app finds the screen of an
 * entry by its address, and some screens have none. The user first meets such an entry on the way back, so the first
 * call goes on backwards. The next one comes from there, and goes forwards.
 */
export function skipEntryWithoutScreen(): void {
  const id = (history.state as { id?: string } | null)?.id;
  const isOnWayForward = skippedBackwards.delete(id);
  if (isOnWayForward) return history.forward();
  skippedBackwards.add(id);
  history.back();
}
