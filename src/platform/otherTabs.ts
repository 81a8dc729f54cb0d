/** Calls the listener whenever another browser tab may have changed what is stored. */
export function watchOtherTabs(listener: () => void): void {
  window.addEventListener('storage', listener);
  // A tab that the browser had put to sleep was told nothing.
  document.addEventListener('visibilitychange', listener);
}
