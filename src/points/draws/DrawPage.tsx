import { useState } from 'react';

import { WebLoading } from '@/integrations/pages/WebLoading';
import { HostedPage, type HostedPageProps } from '@/platform/hostedPage';
import { ErrorScreen } from '@/ui/screens/ErrorScreen';

/** A draw's page. What stands in its place while it loads, or when it cannot be had, leaves the header free. */
export function DrawPage(page: HostedPageProps) {
  const [failedUrl, setFailedUrl] = useState<string>();
  if (failedUrl === page.url)
    return <ErrorScreen type="network" resetError={() => setFailedUrl(undefined)} />;
  return <HostedPage {...page} renderLoading={() => <WebLoading />} onError={() => setFailedUrl(page.url)} />;
}
