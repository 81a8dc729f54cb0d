import * as kit from '@sentry/react-native';

import type { ErrorReporter } from './errorReporter';
import { errorReporterOptions } from './errorReporterOptions';
import { tellKit } from './kitCall';

/** Shared: the kit starts with it, and the navigation container registers with the same one later. */
const navigationTracing = kit.reactNavigationIntegration();

export const errorReporter: ErrorReporter = {
  initialize: () =>
    tellKit(() =>
      kit.init({
        ...errorReporterOptions,
        integrations: [navigationTracing],
        enableWatchdogTerminationTracking: false,
      }),
    ),
  wrap: (root) => kit.wrap(root as Parameters<typeof kit.wrap>[0]) as typeof root,
  registerNavigationContainer: (containerRef) =>
    tellKit(() => navigationTracing.registerNavigationContainer(containerRef)),
  captureException: (failure, { level, extras, fingerprint } = {}) =>
    tellKit(() => void kit.captureException(failure, { level, extra: extras, fingerprint })),
  captureMessage: (message, extras, level) =>
    tellKit(() => void kit.captureMessage(message, { level, extra: extras })),
  setUser: (user) => tellKit(() => kit.setUser(user)),
};
