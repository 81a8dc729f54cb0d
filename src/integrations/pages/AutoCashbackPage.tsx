import { getHost } from '@/core/config/environment';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';

import { showLoadError } from './pageToasts';
import { openRoute, PartnerPage, sendAirbridgeEvent, showToast, type PartnerTargets } from './PartnerPage';

type Props = {
  /** The part of the address after "/ads/auto-cashback". */
  path: string;
  title: string;
  isForMembers?: boolean;
  /** For analytics: what has opened the page. */
  from: string;
  /** Handlers for messages that only this page sends. */
  targets?: PartnerTargets;
};

export function AutoCashbackPage({ path, title, isForMembers, from, targets }: Props) {
  return (
    <PartnerPage
      url={`${getHost()}/ads/auto-cashback${path}`}
      title={title}
      isForMembers={isForMembers}
      onError={() => {
        showLoadError();
        LoadingOverlay.close();
      }}
      targets={{
        airbridge: sendAirbridgeEvent({ from }),
        navigation: openRoute,
        toast: showToast,
        ...targets,
      }}
    />
  );
}
