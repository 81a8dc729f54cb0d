import { urls } from '@/core/config/environment';
import { settings } from '@/core/config/settings';
import { maskSecrets } from '@/core/errors/maskSecrets';

/**
 * The SDK itself adds the page's address and the latest requests to a report, and those can hold a token.
 * Its notes to itself are never sent, and must stay the objects that they are.
 */
const maskReport = <Report extends { sdkProcessingMetadata?: unknown }>({
  sdkProcessingMetadata,
  ...report
}: Report) => ({ ...(maskSecrets(report) as Report), sdkProcessingMetadata });

/** How crash reports are made, alike on phones and in browsers. */
export const errorReporterOptions = {
  dsn: settings.errorReporterDsn,
  environment: 'production',
  tracesSampleRate: 0.2,
  tracePropagationTargets: ['localhost', urls.server, urls.common, urls.lambda],
  // Extras hold requests and route parameters: flatter, they would arrive as "[Object]".
  normalizeDepth: 8,
  beforeSend: maskReport,
  beforeSendTransaction: maskReport,
};
