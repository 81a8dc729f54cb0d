import type { ComponentType } from 'react';

import { afterFirstScreen } from './afterFirstScreen';
import { createSdkQueue } from './sdkQueue';

type ReportOptions = {
  level?: 'fatal' | 'error' | 'warning';
  extras?: Record<string, unknown>;
  fingerprint?: string[];
};

/** Sends crash reports. No method throws, even if the SDK fails. Secrets in a report are masked before it is sent. */
export type ErrorReporter = {
  initialize(): void;
  /** Wraps the app's root component, so that errors outside of the screens are reported, too. */
  wrap<Props extends object>(root: ComponentType<Props>): ComponentType<Props>;
  registerNavigationContainer(containerRef: unknown): void;
  captureException(failure: unknown, options?: ReportOptions): void;
  captureMessage(message: string, extras?: Record<string, unknown>, level?: ReportOptions['level']): void;
  setUser(user: { id: string }): void;
};

const sdkQueue = createSdkQueue(async () => {
  const { errorReporterSdk } = await import('./errorReporterSdk');
  errorReporterSdk.start();
  removeErrorListeners();
  return errorReporterSdk;
});

// These listeners catch errors until the SDK is loaded. After that, the SDK's own listeners catch them.
const handleError = ({ error, message }: ErrorEvent) => errorReporter.captureException(error ?? message);
const handleRejection = ({ reason }: PromiseRejectionEvent) => errorReporter.captureException(reason);

function addErrorListeners(): void {
  window.addEventListener('error', handleError);
  window.addEventListener('unhandledrejection', handleRejection);
}

function removeErrorListeners(): void {
  window.removeEventListener('error', handleError);
  window.removeEventListener('unhandledrejection', handleRejection);
}

export const errorReporter: ErrorReporter = {
  initialize: () => {
    if (typeof document === 'undefined') return;
    addErrorListeners();
    afterFirstScreen(sdkQueue.load);
  },
  wrap: (root) => root,
  // Not needed in browsers: the address changes when the user opens another screen, and the SDK notices that.
  registerNavigationContainer: () => undefined,
  captureException: (failure, { level, extras, fingerprint } = {}) => {
    if (__DEV__) console.error(failure, extras);
    sdkQueue.call((sdk) => sdk.captureException(failure, { level, extra: extras, fingerprint }));
  },
  captureMessage: (message, extras, level) => {
    if (__DEV__) console.warn(message, extras);
    sdkQueue.call((sdk) => sdk.captureMessage(message, { level, extra: extras }));
  },
  setUser: (user) => sdkQueue.call((sdk) => sdk.setUser(user)),
};
