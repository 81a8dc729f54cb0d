import { packageManifest } from '@/core/config/packageManifest';

/** What the device and its operating system tell and do. */
export type Device = {
  /** The OS version as the platform reports it. */
  osVersion: string;
  /** Version of the installed store build. */
  appVersion: string;
  /** An iPhone whose screen has a notch. */
  hasNotch: boolean;
  /** The advertising id; null when tracking is limited or there is none. */
  getAdvertisingId(): Promise<string | null>;
  /** Asks for the tracking consent where the system knows one; true when granted. */
  requestTrackingPermission(): Promise<boolean>;
  /** A light tap of the vibration motor. */
  tapLightly(): void;
  exitApp(): void;
};

export const device: Device = {
  osVersion: '',
  appVersion: packageManifest.version,
  hasNotch: false,
  getAdvertisingId: async () => null,
  requestTrackingPermission: async () => false,
  tapLightly: () => {
    if ('vibrate' in navigator) navigator.vibrate(10);
  },
  exitApp: () => undefined,
};
