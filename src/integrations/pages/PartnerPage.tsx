import { useRef, type ComponentProps } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { navigateUnchecked } from '@/core/navigation/navigation';
import { INJECT_JS } from '@/core/web/pageScripts';
import type { HostedPageHandle } from '@/platform/hostedPage';
import type { ToastIcon } from '@/ui/overlays/Toast';

import { HostedPageLayout } from './HostedPageLayout';
import { runTargetHandler, type PageMessage, type TargetHandlers } from './pageMessages';
import { showPageToast } from './pageToasts';
import { usePageSession } from './usePageSession';
import { WebLoading } from './WebLoading';

/** The envelope of the pages that partners run on the service's site. */
type PartnerPageBridge = PageMessage & {
  navigationData?: { stack?: string; params?: object };
  toastData?: { message?: string; icon?: ToastIcon };
  shareUrl?: string;
  carId?: number | string;
};

export type PartnerTargets = TargetHandlers<PartnerPageBridge>;
type PartnerTarget = PartnerTargets[string];

export const openRoute: PartnerTarget = ({ navigationData }) => {
  if (navigationData?.stack) navigateUnchecked(navigationData.stack, navigationData.params);
};

export const showToast: PartnerTarget = ({ toastData }) => showPageToast(toastData?.message, toastData?.icon);

/** What the app adds replaces what the page sent under the same name. */
export const sendAirbridgeEvent =
  (own: Record<string, unknown> = {}): PartnerTarget =>
  ({ eventTitle, eventData }) => {
    if (eventData) sendLogEvent({ airbridge: eventTitle }, { airbridge: { ...eventData, ...own } });
  };

export const sendBrazeEvent: PartnerTarget = ({ eventTitle, eventData }) => {
  if (!eventData) return;
  const created = new Date().toISOString();
  sendLogEvent({ braze: eventTitle }, { braze: { created, ...eventData } });
};

type Props = Pick<
  ComponentProps<typeof HostedPageLayout>,
  'url' | 'title' | 'style' | 'onError' | 'showsVerticalScrollIndicator' | 'hasOwnHeader' | 'leave'
> & {
  targets: PartnerTargets;
  /** Its address carries the member's token. */
  isForMembers?: boolean;
};

/** A partner's page, filling the space it is given. */
export function PartnerPage({ targets, isForMembers = false, url, ...page }: Props) {
  const ref = useRef<HostedPageHandle>(null);
  const { session, hear } = usePageSession({
    sendToken: (token) => isForMembers && ref.current?.post(JSON.stringify({ token }), url),
    isSameForGuests: true,
  });
  return (
    <HostedPageLayout
      {...page}
      ref={ref}
      url={isForMembers ? `${url}?token=${session.accessToken}` : url}
      sharedCookiesEnabled
      injectedJavaScriptBeforeContentLoaded={INJECT_JS}
      renderLoading={() => <WebLoading />}
      onMessage={(event) => {
        const run = () => runTargetHandler(targets, event, undefined);
        if (isForMembers) void hear(event, run);
        else run();
      }}
    />
  );
}
