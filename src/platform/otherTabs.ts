/** Calls the listener whenever another browser tab may have changed the local storage. */
export function watchOtherTabs(listener: () => void): void {
  window.addEventListener('storage', listener);
  // A browser tab in the background may miss the `storage` event. So also call the listener when the tab is shown
  // again.
  document.addEventListener('visibilitychange', listener);
}
