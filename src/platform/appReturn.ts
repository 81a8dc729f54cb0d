/** Tells whenever the app has come back to the front. Returns how to stop. */
export type WatchAppReturn = (tell: () => void) => () => void;

export const watchAppReturn: WatchAppReturn = (tell) => {
  const listener = () => document.visibilityState === 'visible' && tell();
  document.addEventListener('visibilitychange', listener);
  // The browser's back button may bring a whole page back as it was left.
  window.addEventListener('pageshow', listener);
  return () => {
    document.removeEventListener('visibilitychange', listener);
    window.removeEventListener('pageshow', listener);
  };
};
