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

/** A message of the pages that partner companies run on the service's website. */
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

/** Creates a handler that sends the analytics event in a message to Airbridge, together with `extraData`. */
export const createAirbridgeHandler =
  (extraData: Record<string, unknown> = {}): PartnerTarget =>
  ({ eventTitle, eventData }) => {
    if (eventData) sendLogEvent({ airbridge: eventTitle }, { airbridge: { ...eventData, ...extraData } });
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
  /** The handlers for the page's messages. */
  targets: PartnerTargets;
  /** True if the page gets the member's token, first in its address and later in messages. */
  isForMembers?: boolean;
};

/** Shows a page that a partner company runs on the service's website. */
export function PartnerPage({ targets, isForMembers = false, url, ...layoutProps }: Props) {
  const page = useRef<HostedPageHandle>(null);
  const { session, handlePageMessage } = usePageSession({
    sendToken: (token) => {
      if (isForMembers) page.current?.post(JSON.stringify({ token }), url);
    },
    isSameForGuests: true,
  });
  return (
    <HostedPageLayout
      {...layoutProps}
      ref={page}
      url={isForMembers ? `${url}?token=${session.accessToken}` : url}
      sharedCookiesEnabled
      injectedJavaScriptBeforeContentLoaded={INJECT_JS}
      renderLoading={() => <WebLoading />}
      onMessage={(event) => {
        const runHandler = () => runTargetHandler(targets, event, undefined);
        if (isForMembers) void handlePageMessage(event, runHandler);
        else runHandler();
      }}
    />
  );
}
