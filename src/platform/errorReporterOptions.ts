import { urls } from '@/core/config/environment';
import { settings } from '@/core/config/settings';
import { maskSecrets } from '@/core/errors/maskSecrets';

/**
 * Masks the secrets in a crash report, such as the member's token in the address of a request. Only
 * `sdkProcessingMetadata` stays unchanged: the SDK needs it for its own work, and never sends it.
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
  // How many levels of nested objects a report contains. The SDK replaces deeper objects by "[Object]".
  normalizeDepth: 8,
  beforeSend: maskReport,
  beforeSendTransaction: maskReport,
};
