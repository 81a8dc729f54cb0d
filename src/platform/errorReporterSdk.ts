import { browserTracingIntegration, captureException, captureMessage, init, setUser } from '@sentry/browser';

import { maskSecrets } from '@/core/errors/maskSecrets';

import { errorReporterOptions } from './errorReporterOptions';

/** The SDK of the web build, in a script of its own that is loaded after the first screen. */
export const errorReporterSdk = {
  start: () =>
    init({
      ...errorReporterOptions,
      integrations: [browserTracingIntegration()],
      // The SDK reports the address of all that a page loads. Those of hosted pages hold the member's token.
      beforeSendSpan: (span) => maskSecrets(span) as typeof span,
    }),
  captureException,
  captureMessage,
  setUser,
};
