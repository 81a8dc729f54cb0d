import * as sdk from '@sentry/react-native';

import { maskSecrets } from '@/core/errors/maskSecrets';

import { callSdk } from './callSdk';
import type { ErrorReporter } from './errorReporter';
import { errorReporterOptions } from './errorReporterOptions';

/** Shared: the SDK starts with it, and the navigation container registers with the same one later. */
const navigationTracing = sdk.reactNavigationIntegration();

/** On iOS the native side would take notes of its own, with whole addresses. */
const NO_NATIVE_NOTES = { enableNetworkBreadcrumbs: false };

/**
 * The native side is handed these notes, and sends them with its own reports as they are. Those of the console
 * repeat their text as the objects that were logged, of any size.
 */
function maskNote({ data: { arguments: _, ...data } = {}, ...note }: sdk.Breadcrumb): sdk.Breadcrumb {
  return maskSecrets({ ...note, data }) as sdk.Breadcrumb;
}

export const errorReporter: ErrorReporter = {
  initialize: () =>
    callSdk(() =>
      sdk.init({
        ...errorReporterOptions,
        ...NO_NATIVE_NOTES,
        integrations: [navigationTracing],
        beforeBreadcrumb: maskNote,
        enableWatchdogTerminationTracking: false,
      }),
    ),
  wrap: (root) => sdk.wrap(root as Parameters<typeof sdk.wrap>[0]) as typeof root,
  registerNavigationContainer: (containerRef) =>
    callSdk(() => navigationTracing.registerNavigationContainer(containerRef)),
  captureException: (failure, { level, extras, fingerprint } = {}) =>
    callSdk(() => void sdk.captureException(failure, { level, extra: extras, fingerprint })),
  captureMessage: (message, extras, level) =>
    callSdk(() => void sdk.captureMessage(message, { level, extra: extras })),
  setUser: (user) => callSdk(() => sdk.setUser(user)),
};
