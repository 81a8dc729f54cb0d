/** Entries of the browser's history that were last left towards the earlier ones. */
const passed = new Set<unknown>();

/**
 * After a reload a screen comes back by its address. An entry whose screen has none is passed over: backwards, and the
 * next time, when the way leads from there, forwards.
 */
export function passLostEntry(): void {
  const id = (history.state as { id?: string } | null)?.id;
  if (passed.delete(id)) return history.forward();
  passed.add(id);
  history.back();
}
