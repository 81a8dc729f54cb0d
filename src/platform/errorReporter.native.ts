import * as sdk from '@sentry/react-native';

import { maskSecrets } from '@/core/errors/maskSecrets';

import { callSdk } from './callSdk';
import type { ErrorReporter } from './errorReporter';
import { errorReporterOptions } from './errorReporterOptions';

/** Measures how long the screens take to open. `registerNavigationContainer` connects this to React Navigation. */
const navigationTracing = sdk.reactNavigationIntegration();

/**
 * By default, the SDK's native part logs all requests on iOS, with the secrets in their addresses. This option prevents
 * it.
 */
const NO_NATIVE_REQUEST_LOG = { enableNetworkBreadcrumbs: false };

/**
 * Masks the secrets in a breadcrumb: an event that the SDK logs, to send it with the next crash report. `beforeSend`
 * also masks secrets, but the SDK's native part sends its reports without calling it.
 */
function maskBreadcrumb(breadcrumb: sdk.Breadcrumb): sdk.Breadcrumb {
  // After a message on the console, `data.arguments` contains the logged objects. They can be huge, and the message has
  // their text already. So they are left out.
  const { arguments: _, ...otherData } = breadcrumb.data ?? {};
  return maskSecrets({ ...breadcrumb, data: otherData }) as sdk.Breadcrumb;
}

export const errorReporter: ErrorReporter = {
  initialize: () =>
    callSdk(() =>
      sdk.init({
        ...errorReporterOptions,
        ...NO_NATIVE_REQUEST_LOG,
        integrations: [navigationTracing],
        beforeBreadcrumb: maskBreadcrumb,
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
