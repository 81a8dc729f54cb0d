import type { ComponentType } from 'react';

export type RemoteRelease = { label: string; isMandatory: boolean; failedInstall: boolean };
export type InstalledRelease = { label: string; appVersion: string };
export type SyncStatus = 'upToDate' | 'updateInstalled' | 'other';
export type SyncOptions = {
  deploymentKey: string;
  /** When to install an update: at once, or when the app returns from the background. */
  installMode: 'immediate' | 'onNextResume';
  /** For "onNextResume": how many seconds the app must have been in the background before it installs the update. */
  minimumBackgroundDuration?: number;
};

/** Updates the app's script without the app store, on phones only. */
export type CodePush = {
  /** Wraps the root component. The app then checks for updates whenever it returns from the background. */
  wrap<Props extends object>(root: ComponentType<Props>): ComponentType<Props>;
  checkForUpdate(deploymentKey: string): Promise<RemoteRelease | null>;
  sync(options: SyncOptions, onStatusChange: (status: SyncStatus) => void): Promise<void>;
  getRunningRelease(): Promise<InstalledRelease | null>;
  /** Returns the latest installed release. If it is not running yet, it starts at the next restart of the script. */
  getLatestRelease(): Promise<InstalledRelease | null>;
  allowRestart(): void;
  disallowRestart(): void;
  /** Restarts the app's script, with the latest installed release. */
  restartApp(): void;
  clearUpdates(): void;
  /** True if the app's script was restarted since the system started the app, for example to install an update. */
  hasRestarted(): boolean;
};

export const codePush: CodePush = {
  wrap: (root) => root,
  checkForUpdate: async () => null,
  sync: async () => undefined,
  getRunningRelease: async () => null,
  getLatestRelease: async () => null,
  allowRestart: () => undefined,
  disallowRestart: () => undefined,
  restartApp: () => undefined,
  clearUpdates: () => undefined,
  hasRestarted: () => false,
};
