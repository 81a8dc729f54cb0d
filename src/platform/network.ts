/** Tells at once whether the device is connected, and again on every change. Returns how to stop. */
export type WatchConnection = (tell: (isConnected: boolean) => void) => () => void;

/** How it is right now. */
export type IsConnected = () => Promise<boolean>;

export const watchConnection: WatchConnection = (tell) => {
  const update = () => tell(navigator.onLine);
  update();
  window.addEventListener('online', update);
  window.addEventListener('offline', update);
  return () => {
    window.removeEventListener('online', update);
    window.removeEventListener('offline', update);
  };
};

export const isConnected: IsConnected = async () => navigator.onLine;
