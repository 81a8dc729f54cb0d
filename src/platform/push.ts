/** The data of a push message. The push service delivers every value as text. */
export type PushData = {
  agent?: string;
  deviceId?: string;
  messageId?: string;
  id_batch_push_info?: string;
  deeplink?: string;
  uri?: string;
  notificationStyle?: string;
  toastMessage?: string;
  toastIcon?: string;
};
export type PushMessage = { data?: PushData };

/** Receives push messages, on phones only. In a browser there is no push token, and no message arrives. */
export type Push = {
  /** Asks the user for the permission to show notifications. Returns false if the user denies it. */
  requestPermission(): Promise<boolean>;
  /** Reads the permission without asking the user. 1: allowed. 2: provisional. 0: denied. -1: not asked yet. */
  getPermissionStatus(): Promise<number>;
  /** Returns the push token, or an empty text in browsers. */
  getToken(): Promise<string>;
  /** Returns the token of Apple's push service (APNs). Null on Android, and on iOS until the phone has received one. */
  getApnsToken(): Promise<string | null>;
  onMessage(listener: (message: PushMessage) => void): void;
  /** The listener is called when the user taps a notification while the app is in the background. */
  onNotificationOpened(listener: (message: PushMessage) => void): void;
  setBackgroundHandler(handler: (message: PushMessage) => Promise<void>): void;
  /** Returns the message whose notification has launched the app, or null. */
  getInitialNotification(): Promise<PushMessage | null>;
};

export const pushMessaging: Push = {
  requestPermission: async () => false,
  getPermissionStatus: async () => 0,
  getToken: async () => '',
  getApnsToken: async () => null,
  onMessage: () => undefined,
  onNotificationOpened: () => undefined,
  setBackgroundHandler: () => undefined,
  getInitialNotification: async () => null,
};
