import { packageManifest } from '@/core/config/packageManifest';

/** Information about the device and its operating system, and some of their functions. */
export type Device = {
  /** Version of the operating system. Empty in browsers. */
  osVersion: string;
  /** Version of the app as installed from the app store. Script updates don't change it. */
  appVersion: string;
  /** True for an iPhone whose screen has a notch. */
  hasNotch: boolean;
  /** Returns the advertising id, or null if there is none or the user has limited tracking. */
  getAdvertisingId(): Promise<string | null>;
  /** Asks the user for the system's permission to track, if the system has one. Returns true if it is granted. */
  requestTrackingPermission(): Promise<boolean>;
  /** Lets the device vibrate very briefly. */
  vibrateBriefly(): void;
  exitApp(): void;
};

export const device: Device = {
  osVersion: '',
  appVersion: packageManifest.version,
  hasNotch: false,
  getAdvertisingId: async () => null,
  requestTrackingPermission: async () => false,
  vibrateBriefly: () => {
    if ('vibrate' in navigator) navigator.vibrate(10);
  },
  exitApp: () => undefined,
};
