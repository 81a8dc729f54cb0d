/** The SDK of the ad platform, which records events in the app. On phones only. */
export type Facebook = {
  initialize(): void;
  setAdvertiserTrackingEnabled(isEnabled: boolean): Promise<void>;
  logCompletedRegistration(method: string): void;
  logEvent(name: string, data?: Record<string, unknown>): void;
  /** Returns the link of the advertisement that has led to the install, or null. Rejects if the SDK fails. */
  fetchDeferredAppLink(): Promise<string | null>;
};

export const facebook: Facebook = {
  initialize: () => undefined,
  setAdvertiserTrackingEnabled: async () => undefined,
  logCompletedRegistration: () => undefined,
  logEvent: () => undefined,
  fetchDeferredAppLink: async () => null,
};
