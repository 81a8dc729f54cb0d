import type { ComponentType } from 'react';

import { afterFirstScreen } from './afterFirstScreen';
import { queueFor } from './queuedSdk';

type ReportOptions = {
  level?: 'fatal' | 'error' | 'warning';
  extras?: Record<string, unknown>;
  fingerprint?: string[];
};

/** Crash reports. No operation throws. Secrets are masked by the caller (`maskSecrets`). */
export type ErrorReporter = {
  initialize(): void;
  /** Wraps the root component, so that errors outside of any screen are reported too. */
  wrap<Props extends object>(root: ComponentType<Props>): ComponentType<Props>;
  registerNavigationContainer(containerRef: unknown): void;
  captureException(failure: unknown, options?: ReportOptions): void;
  captureMessage(message: string, extras?: Record<string, unknown>, level?: ReportOptions['level']): void;
  setUser(user: { id: string }): void;
};

const reports = queueFor(async () => {
  const { errorReporterSdk } = await import('./errorReporterSdk');
  errorReporterSdk.start();
  stopWatching();
  return errorReporterSdk;
});

// Until the SDK is there to watch for itself, errors that nobody catches are kept for it.
const keepError = ({ error, message }: ErrorEvent) => errorReporter.captureException(error ?? message);
const keepRejection = ({ reason }: PromiseRejectionEvent) => errorReporter.captureException(reason);

function startWatching(): void {
  window.addEventListener('error', keepError);
  window.addEventListener('unhandledrejection', keepRejection);
}

function stopWatching(): void {
  window.removeEventListener('error', keepError);
  window.removeEventListener('unhandledrejection', keepRejection);
}

export const errorReporter: ErrorReporter = {
  initialize: () => {
    if (typeof document === 'undefined') return;
    startWatching();
    afterFirstScreen(reports.load);
  },
  wrap: (root) => root,
  // In a browser the SDK follows the address, which every navigation changes.
  registerNavigationContainer: () => undefined,
  captureException: (failure, { level, extras, fingerprint } = {}) => {
    if (__DEV__) console.error(failure, extras);
    reports.call((sdk) => sdk.captureException(failure, { level, extra: extras, fingerprint }));
  },
  captureMessage: (message, extras, level) => {
    if (__DEV__) console.warn(message, extras);
    reports.call((sdk) => sdk.captureMessage(message, { level, extra: extras }));
  },
  setUser: (user) => reports.call((sdk) => sdk.setUser(user)),
};
