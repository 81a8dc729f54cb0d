import { urls } from '@/core/config/environment';
import { settings } from '@/core/config/settings';
import { maskSecrets } from '@/core/errors/maskSecrets';

/**
 * Masks the secrets in a crash report. The SDK adds the page's address and the latest requests to it, and these can
 * contain the member's token. `sdkProcessingMetadata` stays unchanged: the SDK never sends it, but still needs its
 * objects.
 */
const maskReport = <Report extends { sdkProcessingMetadata?: unknown }>({
  sdkProcessingMetadata,
  ...report
}: Report) => ({ ...(maskSecrets(report) as Report), sdkProcessingMetadata });

/** The SDK's options for crash reports, the same on phones and in browsers. */
export const errorReporterOptions = {
  dsn: settings.errorReporterDsn,
  environment: 'production',
  tracesSampleRate: 0.2,
  tracePropagationTargets: ['localhost', urls.server, urls.common, urls.lambda],
  // Reports contain nested objects, such as requests. Below this depth the SDK replaces each object by "[Object]".
  normalizeDepth: 8,
  beforeSend: maskReport,
  beforeSendTransaction: maskReport,
};
