import { getHost } from '@/core/config/environment';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';

import { showLoadError } from './pageToasts';
import {
  openRoute,
  PartnerPage,
  createAirbridgeHandler,
  showToast,
  type PartnerTargets,
} from './PartnerPage';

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

/** Shows a hosted page about the cashback for buyers of certain Korean cars. */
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
        airbridge: createAirbridgeHandler({ from }),
        navigation: openRoute,
        toast: showToast,
        ...targets,
      }}
    />
  );
}
