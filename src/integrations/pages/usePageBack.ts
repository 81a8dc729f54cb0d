import type { RefObject } from 'react';

import { useHardwareBack } from '@/core/navigation/useHardwareBack';
import type { HostedPageHandle } from '@/platform/hostedPage';

/**
 * Lets Android's back key go back in the history of the hosted page. Only if the page can't go back, the key closes the
 * screen. Returns the same function for the header's back button. It returns false if the page can't go back.
 * `pageState` can be any value that changes whenever the page navigates.
 */
export function usePageBack(
  page: RefObject<HostedPageHandle | null>,
  canGoBack: boolean | undefined,
  pageState: unknown = canGoBack,
): () => boolean {
  function goBackInPage(): boolean {
    if (!canGoBack || !page.current) return false;
    page.current.goBack();
    return true;
  }
  useHardwareBack(goBackInPage, pageState);
  return goBackInPage;
}
