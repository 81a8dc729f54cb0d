/** The data part of a push message. The push service delivers every value as text. */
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

/** Cloud messaging, on phones only. A browser has no token and receives no message. */
export type Push = {
  /** Asks for the notification permission; true unless it was denied. */
  requestPermission(): Promise<boolean>;
  /** Reads the permission without asking: 1 authorised, 2 provisional, 0 denied, -1 not asked yet. */
  getPermissionStatus(): Promise<number>;
  /** The push token; the empty text where there is none. */
  getToken(): Promise<string>;
  /** The token of Apple's own push service; null on other systems, and until iOS has given one. */
  getApnsToken(): Promise<string | null>;
  onMessage(listener: (message: PushMessage) => void): void;
  /** The user tapped a notification while the app ran in the background. */
  onNotificationOpened(listener: (message: PushMessage) => void): void;
  setBackgroundHandler(handler: (message: PushMessage) => Promise<void>): void;
  /** The message whose notification launched the app, or null. */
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
