import type { Clock } from './clock';

export type System = 'android' | 'ios';

export type Screen = { width: number; height: number; scale: number; fontScale: number };
/** What the system's own bars cover at each side. */
export type Insets = { top: number; right: number; bottom: number; left: number };

export const SCREEN: Screen = { width: 390, height: 844, scale: 3, fontScale: 1 };
/** An iPhone with a home indicator, and an Android phone that has its three buttons on the screen. */
export const INSETS: Record<System, Insets> = {
  android: { top: 24, right: 0, bottom: 48, left: 0 },
  ios: { top: 47, right: 0, bottom: 34, left: 0 },
};

export const FCM_TOKEN = 'fcm-token-of-this-phone';
export const APNS_TOKEN = 'A1B2C3D4E5F60718293A4B5C6D7E8F90A1B2C3D4E5F60718293A4B5C6D7E8F90';

/** What the user answers when the system asks. */
export type Permissions = { notifications: boolean; tracking: boolean; photos: boolean };

export type Photo = {
  name: string;
  mime?: string;
  width?: number;
  height?: number;
  /** It has to be fetched first, which takes a while and needs the network. */
  isInCloud?: boolean;
};

/** A native module: its methods and constants by name. */
export type NativeModule = Record<string, unknown>;
export type NativeModules = Record<string, NativeModule>;

/** What outlives the app's process. A walk may change the settings at any time, as the user could. */
export type Device = {
  readonly system: System;
  screen: Screen;
  readonly insets: Insets;
  readonly clock: Clock;
  readonly storage: Map<string, string>;
  /** The contents of files, by their address. */
  readonly files: Map<string, Buffer>;
  readonly permissions: Permissions;
  /** What Firebase's remote config gives at the next fetch. */
  remoteConfig: Record<string, string | number | boolean>;
  /** What the user chooses in the photo picker. With none, the user cancels. */
  photos: Photo[];
  /** Android destroys the app's activity behind the photo picker, or the whole process. */
  isShortOfMemory?: boolean;
  isOnline: boolean;
  /** What the system shows above the app at the moment. */
  systemScreen?: string;
  /** An update over the air that the server has for this app. */
  update?: { label: string; isMandatory: boolean };
  /** Every call of a native module, oldest first. */
  readonly calls: { module: string; method: string; args: unknown[] }[];
  /** What the app has handed to the crash reporter. */
  readonly reports: string[];
  /** Tells the walk of something that would be wrong on a real phone. */
  fail(fault: string): void;
  report(text: string): void;
};

/** What started the app, other than its icon. */
export type LaunchCause = {
  link?: string;
  /** The data of a tapped Firebase push. */
  push?: Record<string, string>;
  /** The link of a tapped push of Braze. */
  campaignPush?: string;
  /** What the advertisement promised that led to the installation. */
  deferredLink?: string;
  /** The process goes on, and only its script starts anew, as after an update over the air. */
  isReload?: boolean;
};

/** Sends an event from the native side to the app's script. */
export type Emit = (event: string, payload?: unknown) => void;
