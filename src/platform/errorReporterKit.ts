import { browserTracingIntegration, captureException, captureMessage, init, setUser } from '@sentry/browser';

import { maskSecrets } from '@/core/maskSecrets';

import { errorReporterOptions } from './errorReporterOptions';

/** The kit of the web build, in a script of its own that is loaded after the first screen. */
export const errorReporterKit = {
  start: () =>
    init({
      ...errorReporterOptions,
      integrations: [browserTracingIntegration()],
      // The kit reports the address of all that a page loads. Those of hosted pages hold the member's token.
      beforeSendSpan: (span) => maskSecrets(span) as typeof span,
    }),
  captureException,
  captureMessage,
  setUser,
};
