import * as sdk from '@sentry/react-native';

import type { ErrorReporter } from './errorReporter';
import { errorReporterOptions } from './errorReporterOptions';
import { tellSdk } from './tellSdk';

/** Shared: the SDK starts with it, and the navigation container registers with the same one later. */
const navigationTracing = sdk.reactNavigationIntegration();

export const errorReporter: ErrorReporter = {
  initialize: () =>
    tellSdk(() =>
      sdk.init({
        ...errorReporterOptions,
        integrations: [navigationTracing],
        enableWatchdogTerminationTracking: false,
      }),
    ),
  wrap: (root) => sdk.wrap(root as Parameters<typeof sdk.wrap>[0]) as typeof root,
  registerNavigationContainer: (containerRef) =>
    tellSdk(() => navigationTracing.registerNavigationContainer(containerRef)),
  captureException: (failure, { level, extras, fingerprint } = {}) =>
    tellSdk(() => void sdk.captureException(failure, { level, extra: extras, fingerprint })),
  captureMessage: (message, extras, level) =>
    tellSdk(() => void sdk.captureMessage(message, { level, extra: extras })),
  setUser: (user) => tellSdk(() => sdk.setUser(user)),
};
