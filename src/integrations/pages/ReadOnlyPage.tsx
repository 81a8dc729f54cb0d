import { useEffect } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { getKavrinServiceHost } from '@/core/environment';
import { NO_ZOOM_IN_SCRIPT } from '@/core/pageScripts';
import { settings } from '@/core/settings';
import { HostedPage } from '@/platform/hostedPage';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';

type Props = { path: string; title: string; viewEvent: string };

/** A page of the service host that needs no member and asks for nothing. */
export function ReadOnlyPage({ path, title, viewEvent }: Props) {
  useEffect(() => {
    sendLogEvent({ braze: viewEvent });
    LoadingOverlay.close();
  }, [viewEvent]);

  return (
    <HostedPage
      url={`${settings.scheme}://${getKavrinServiceHost()}/${path}`}
      title={title}
      injectedJavaScript={NO_ZOOM_IN_SCRIPT}
    />
  );
}
