/**
 * Calls the listener at once, and again when the device goes offline or online. Returns a function that removes the
 * listener.
 */
export type WatchConnection = (listener: (isConnected: boolean) => void) => () => void;

/** Returns true if the device is online at this moment. */
export type CheckConnection = () => Promise<boolean>;

export const watchConnection: WatchConnection = (listener) => {
  const reportConnection = () => listener(navigator.onLine);
  reportConnection();
  window.addEventListener('online', reportConnection);
  window.addEventListener('offline', reportConnection);
  return () => {
    window.removeEventListener('online', reportConnection);
    window.removeEventListener('offline', reportConnection);
  };
};

export const checkConnection: CheckConnection = async () => navigator.onLine;
