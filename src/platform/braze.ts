type Attributes = Record<string, unknown>;

/** The SDK for marketing messages, on phones only. No method throws, even if the SDK fails. */
export type Braze = {
  logEvent(name: string, properties: Attributes): void;
  setUserId(id: string): void;
  setCustomUserAttributes(attributes: Record<string, string | null>): void;
  setAttributionData(data: Record<'network' | 'campaign' | 'adGroup' | 'creative', string | null>): void;
  registerPushToken(token: string): void;
  getInstallTrackingId(): Promise<string | null>;
  /** Returns the link of the push message whose notification has launched the app, or null. */
  getInitialUrl(): Promise<string | null>;
  /**
   * Calls the listener with the link of each notification that the user taps. The SDK then also opens the link, as
   * if it came from another app. Returns a function that removes the listener.
   */
  onPushOpened(listener: (link: string) => void): () => void;
};

export const braze: Braze = {
  logEvent: () => undefined,
  setUserId: () => undefined,
  setCustomUserAttributes: () => undefined,
  setAttributionData: () => undefined,
  registerPushToken: () => undefined,
  getInstallTrackingId: async () => null,
  getInitialUrl: async () => null,
  onPushOpened: () => () => undefined,
};
