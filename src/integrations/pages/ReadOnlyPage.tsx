import { useEffect } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { getKavrinServiceHost } from '@/core/config/environment';
import { settings } from '@/core/config/settings';
import { NO_ZOOM_IN_SCRIPT } from '@/core/web/pageScripts';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';

import { HostedPageLayout } from './HostedPageLayout';

type Props = { path: string; title: string; viewEvent: string };

/** Shows a page of the service that is the same for everybody, and that posts no messages to the app. */
export function ReadOnlyPage({ path, title, viewEvent }: Props) {
  useEffect(() => {
    sendLogEvent({ braze: viewEvent });
    LoadingOverlay.close();
  }, [viewEvent]);

  return (
    <HostedPageLayout
      url={`${settings.scheme}://${getKavrinServiceHost()}/${path}`}
      title={title}
      injectedJavaScript={NO_ZOOM_IN_SCRIPT}
    />
  );
}
