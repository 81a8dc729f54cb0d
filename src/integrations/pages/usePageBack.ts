import type { RefObject } from 'react';

import { useHardwareBack } from '@/core/navigation/useHardwareBack';
import type { HostedPageHandle } from '@/platform/hostedPage';

/**
 * Makes Android's back key go back inside the hosted page first. The key closes the screen only if the page can't go
 * back. Returns the function that goes back in the page, for the header's back button. `pageState` can be any value
 * that changes whenever the user opens another page.
 */
export function usePageBack(
  page: RefObject<HostedPageHandle | null>,
  canGoBack: boolean | undefined,
  pageState: unknown = canGoBack,
): () => boolean {
  /** Returns false if there is no earlier page to go back to. */
  function goBackInPage(): boolean {
    if (!canGoBack || !page.current) return false;
    page.current.goBack();
    return true;
  }
  useHardwareBack(goBackInPage, pageState);
  return goBackInPage;
}
