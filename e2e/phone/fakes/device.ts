import type { Clock } from './clock';

export type System = 'android' | 'ios';

export type Screen = { width: number; height: number; scale: number; fontScale: number };
/** The points that bars of the system cover at each side of the screen. */
export type Insets = { top: number; right: number; bottom: number; left: number };

export const SCREEN: Screen = { width: 390, height: 844, scale: 3, fontScale: 1 };
/** An iPhone with a home indicator, and an Android phone that has its three buttons on the screen. */
export const INSETS: Record<System, Insets> = {
  android: { top: 24, right: 0, bottom: 48, left: 0 },
  ios: { top: 47, right: 0, bottom: 34, left: 0 },
};

export const FCM_TOKEN = 'fcm-token-of-this-phone';
export const APNS_TOKEN = 'A1B2C3D4E5F60718293A4B5C6D7E8F90A1B2C3D4E5F60718293A4B5C6D7E8F90';

/** True for each permission that the user grants when the system asks. */
export type Permissions = { notifications: boolean; tracking: boolean; photos: boolean };

export type Photo = {
  name: string;
  mime?: string;
  width?: number;
  height?: number;
  /** True if the photo is not on the phone. The system has to download it first. */
  isInCloud?: boolean;
};

/** A native module: its methods and constants by name. */
export type NativeModule = Record<string, unknown>;
export type NativeModules = Record<string, NativeModule>;

/**
 * The state of the phone. It stays when the app is closed and launched again. A test may change the settings at any time, as a
 * user could.
 */
export type Device = {
  readonly system: System;
  screen: Screen;
  readonly insets: Insets;
  readonly clock: Clock;
  readonly storage: Map<string, string>;
  /** The contents of files, by their address. */
  readonly files: Map<string, Buffer>;
  readonly permissions: Permissions;
  /** The values that the app receives when it next loads Firebase's remote config. */
  remoteConfig: Record<string, string | number | boolean>;
  /** The photos that the user chooses in the photo picker. If there are none, the user cancels. */
  photos: Photo[];
  /** True if Android destroys the app's activity, or the whole process, while the photo picker is open. */
  isShortOfMemory?: boolean;
  isOnline: boolean;
  /** The name of the system's screen that is open above the app, such as the photo picker. */
  systemScreen?: string;
  /** The update over the air that is available for the app. */
  update?: { label: string; isMandatory: boolean };
  /** Every call of a native module, oldest first. */
  readonly calls: { module: string; method: string; args: unknown[] }[];
  /** The errors that the app has reported as crash reports. */
  readonly reports: string[];
  /** Makes the test fail, because the app has done something that doesn't work on a real phone. */
  fail(fault: string): void;
  report(text: string): void;
};

/** What has launched the app. If everything is missing, the user has tapped the app's icon. */
export type LaunchCause = {
  link?: string;
  /** The data of a tapped Firebase push. */
  push?: Record<string, string>;
  /** The link of a tapped push of Braze. */
  campaignPush?: string;
  /** The link of the advertisement from which the user has installed the app. */
  deferredLink?: string;
  /** True if only the app's JavaScript restarts, as after an update over the air. */
  isReload?: boolean;
};

/** Sends an event from the native side to the app's JavaScript. */
export type Emit = (event: string, payload?: unknown) => void;
