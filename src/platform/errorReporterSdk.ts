import { browserTracingIntegration, captureException, captureMessage, init, setUser } from '@sentry/browser';

import { maskSecrets } from '@/core/errors/maskSecrets';

import { errorReporterOptions } from './errorReporterOptions';

/** The SDK for browsers. This module is a separate script, which is loaded after the first screen. */
export const errorReporterSdk = {
  start: () =>
    init({
      ...errorReporterOptions,
      integrations: [browserTracingIntegration()],
      // The SDK also reports the addresses of all requests. Some addresses contain the member's token.
      beforeSendSpan: (span) => maskSecrets(span) as typeof span,
    }),
  captureException,
  captureMessage,
  setUser,
};
