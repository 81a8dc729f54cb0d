import { urls } from '@/core/environment';
import { settings } from '@/core/settings';

/** How crash reports are made, alike on phones and in browsers. */
export const errorReporterOptions = {
  dsn: settings.errorReporterDsn,
  environment: 'production',
  tracesSampleRate: 0.2,
  tracePropagationTargets: ['localhost', urls.server, urls.common, urls.lambda],
  // Extras hold requests and route parameters: flatter, they would arrive as "[Object]".
  normalizeDepth: 8,
};
