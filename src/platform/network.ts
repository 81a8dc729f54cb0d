/** Calls the listener at once, and again when the device goes offline or online. Returns a function that removes it. */
export type WatchConnection = (listener: (isConnected: boolean) => void) => () => void;

/** Returns true if the device is online at this moment. */
export type IsConnected = () => Promise<boolean>;

export const watchConnection: WatchConnection = (listener) => {
  const update = () => listener(navigator.onLine);
  update();
  window.addEventListener('online', update);
  window.addEventListener('offline', update);
  return () => {
    window.removeEventListener('online', update);
    window.removeEventListener('offline', update);
  };
};

export const checkConnection: IsConnected = async () => navigator.onLine;
