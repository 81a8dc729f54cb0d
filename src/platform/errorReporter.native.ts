import * as sdk from '@sentry/react-native';

import { maskSecrets } from '@/core/errors/maskSecrets';

import { callSdk } from './callSdk';
import type { ErrorReporter } from './errorReporter';
import { errorReporterOptions } from './errorReporterOptions';

/** Measures how long the screens take to open. `registerNavigationContainer` connects this to React Navigation. */
const navigationTracing = sdk.reactNavigationIntegration();

/** Without this option, the SDK would log the addresses of all requests on iOS, with the secrets in them. */
const NO_NATIVE_REQUEST_LOG = { enableNetworkBreadcrumbs: false };

/** Masks the secrets in a breadcrumb: an event that the SDK records, and sends with the next crash report. */
function maskBreadcrumb(breadcrumb: sdk.Breadcrumb): sdk.Breadcrumb {
  // For a message on the console, `data.arguments` contains the logged objects. Leave them out, because they can
  // be huge. The breadcrumb also contains the message as text.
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
