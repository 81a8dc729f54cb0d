/** App events of the ad platform, on phones only. */
export type Facebook = {
  initialize(): void;
  setAdvertiserTrackingEnabled(isEnabled: boolean): Promise<void>;
  logCompletedRegistration(method: string): void;
  logEvent(name: string, data?: Record<string, unknown>): void;
  /** The link that an advertisement promised before the app was installed, or null. It can fail. */
  fetchDeferredAppLink(): Promise<string | null>;
};

export const facebook: Facebook = {
  initialize: () => undefined,
  setAdvertiserTrackingEnabled: async () => undefined,
  logCompletedRegistration: () => undefined,
  logEvent: () => undefined,
  fetchDeferredAppLink: async () => null,
};
