import type { RefObject } from 'react';

import { useHardwareBack } from '@/core/navigation/useHardwareBack';
import type { HostedPageHandle } from '@/platform/hostedPage';

/**
 * Makes Android's back key go back inside the hosted page first, and only then close the screen. Returns the function
 * that goes back in the page, for the header's back button. `pageState` has to change whenever the page navigates.
 */
export function usePageBack(
  page: RefObject<HostedPageHandle | null>,
  canGoBack: boolean | undefined,
  pageState: unknown = canGoBack,
): () => boolean {
  /** Returns false if the page can't go back. */
  function goBackInPage(): boolean {
    if (!canGoBack || !page.current) return false;
    page.current.goBack();
    return true;
  }
  useHardwareBack(goBackInPage, pageState);
  return goBackInPage;
}
