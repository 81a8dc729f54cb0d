import type { ComponentProps } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { navigateUnchecked } from '@/core/navigation/navigation';
import { INJECT_JS } from '@/core/web/pageScripts';
import type { ToastIcon } from '@/ui/overlays/Toast';

import { showPageToast } from './pageToasts';
import { runTarget, type PageMessage, type Targets } from './protocol';
import { ScreenPage } from './ScreenPage';
import { WebLoading } from './WebLoading';

/** The envelope of the pages that partners run on the service's site. */
type PartnerPageBridge = PageMessage & {
  navigationData?: { stack?: string; params?: object };
  toastData?: { message?: string; icon?: ToastIcon };
  shareUrl?: string;
  carId?: number | string;
};

export type PartnerTargets = Targets<PartnerPageBridge>;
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
  ComponentProps<typeof ScreenPage>,
  'url' | 'title' | 'style' | 'onError' | 'showsVerticalScrollIndicator' | 'hasOwnHeader' | 'leave'
> & {
  targets: PartnerTargets;
};

/** A partner's page, filling the space it is given. */
export function PartnerPage({ targets, ...page }: Props) {
  return (
    <ScreenPage
      {...page}
      sharedCookiesEnabled
      injectedJavaScriptBeforeContentLoaded={INJECT_JS}
      renderLoading={() => <WebLoading />}
      onMessage={(event) => runTarget(targets, event, undefined)}
    />
  );
}
