type Attributes = Record<string, unknown>;

/** Customer messaging, on phones only. No operation throws. */
export type Braze = {
  logEvent(name: string, properties: Attributes): void;
  setUserId(id: string): void;
  setCustomUserAttributes(attributes: Record<string, string | null>): void;
  setAttributionData(data: Record<'network' | 'campaign' | 'adGroup' | 'creative', string | null>): void;
  registerPushToken(token: string): void;
  getInstallTrackingId(): Promise<string | null>;
  /** The link of the message that launched the app, or null. */
  getInitialUrl(): Promise<string | null>;
  /**
   * Tells the link of each message that is tapped. Right after that the SDK opens the link, as any other app would. The
   * result ends it.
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
