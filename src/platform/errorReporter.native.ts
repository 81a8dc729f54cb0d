import * as sdk from '@sentry/react-native';

import { maskSecrets } from '@/core/errors/maskSecrets';

import { callSdk } from './callSdk';
import type { ErrorReporter } from './errorReporter';
import { errorReporterOptions } from './errorReporterOptions';

/** The SDK starts with this integration. Later the navigation container is registered with it. */
const navigationTracing = sdk.reactNavigationIntegration();

/** Otherwise the SDK's native part would log all requests on iOS, with the secrets in their addresses. */
const NO_NATIVE_REQUEST_LOG = { enableNetworkBreadcrumbs: false };

/**
 * Masks the secrets in a breadcrumb: an event that the SDK logs, to send it with the next crash report. The SDK's
 * native part sends its own reports with these breadcrumbs, and without calling `beforeSend`.
 */
function maskBreadcrumb({ data = {}, ...breadcrumb }: sdk.Breadcrumb): sdk.Breadcrumb {
  // For messages on the console, `arguments` are the logged objects. They can be huge, and the message has their text.
  const { arguments: _, ...otherData } = data;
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
