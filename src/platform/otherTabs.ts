/** Calls the listener whenever another browser tab may have changed the local storage. */
export function watchOtherTabs(listener: () => void): void {
  window.addEventListener('storage', listener);
  // Browsers suspend background tabs, which then get no `storage` event. So check again when the tab is visible again.
  document.addEventListener('visibilitychange', listener);
}
