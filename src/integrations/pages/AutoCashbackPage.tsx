import { getHost } from '@/core/config/environment';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';

import { showLoadError } from './pageToasts';
import { openRoute, PartnerPage, sendAirbridgeEvent, showToast, type PartnerTargets } from './PartnerPage';

type Props = {
  /** What follows the benefit's own address. */
  path: string;
  title: string;
  isForMembers?: boolean;
  /** Where the visit came from. */
  from: string;
  /** What this page may ask for besides events, screens and notices. */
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
