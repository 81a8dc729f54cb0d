import type { RefObject } from 'react';

import { useHardwareBack } from '@/core/navigation/useHardwareBack';
import type { HostedPageHandle } from '@/platform/hostedPage';

/**
 * Offers Android's back key to the hosted page first. Gives the step for the header's arrow, too: it answers whether the
 * page took it. `place` is whatever changes when the page moves on.
 */
export function usePageBack(
  page: RefObject<HostedPageHandle | null>,
  canGoBack: boolean | undefined,
  place: unknown = canGoBack,
): () => boolean {
  function goBackInPage(): boolean {
    if (!canGoBack || !page.current) return false;
    page.current.goBack();
    return true;
  }
  useHardwareBack(goBackInPage, place);
  return goBackInPage;
}
