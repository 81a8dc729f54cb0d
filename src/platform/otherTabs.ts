/** Calls the listener whenever another browser tab may have changed what is stored. */
export function watchOtherTabs(listener: () => void): void {
  window.addEventListener('storage', listener);
  // A tab that the browser had put to sleep was told nothing.
  document.addEventListener('visibilitychange', listener);
}

/**
 * Runs the task if no other tab has the name, and has it until the task ends. A tab that is gone has none any more,
 * however it went. Old browsers know no such names: there the task runs in any case.
 */
export async function withFreeName(name: string, task: () => Promise<unknown>): Promise<void> {
  if (navigator.locks) await navigator.locks.request(name, { ifAvailable: true }, (lock) => lock && task());
  else await task();
}
