import type { ComponentType } from 'react';

export type RemoteRelease = { label: string; isMandatory: boolean; failedInstall: boolean };
export type InstalledRelease = { label: string; appVersion: string };
export type SyncStatus = 'upToDate' | 'updateInstalled' | 'other';
export type SyncOptions = {
  deploymentKey: string;
  /** Install at once, or on the next resume after at least this many seconds away. */
  installMode: 'immediate' | 'onNextResume';
  minimumBackgroundDuration?: number;
};

/** Over-the-air script updates, on phones only. */
export type CodePush = {
  /** Wraps the root: checks on every resume, retries a rolled-back release after an hour, 100 times at most. */
  wrap<Props extends object>(root: ComponentType<Props>): ComponentType<Props>;
  checkForUpdate(deploymentKey: string): Promise<RemoteRelease | null>;
  sync(options: SyncOptions, onStatusChange: (status: SyncStatus) => void): Promise<void>;
  getRunningRelease(): Promise<InstalledRelease | null>;
  /** The latest installed release, which may still be waiting for a resume. */
  getLatestRelease(): Promise<InstalledRelease | null>;
  allowRestart(): void;
  disallowRestart(): void;
  /** Starts the app anew, with the latest installed release. */
  restartApp(): void;
  clearUpdates(): void;
  /** Whether another script ran before this one since the system started the app, as before an update. */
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
