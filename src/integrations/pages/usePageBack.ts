import type { RefObject } from 'react';

import { useHardwareBack } from '@/core/navigation/useHardwareBack';
import type { HostedPageHandle } from '@/platform/hostedPage';

/**
 * Android's back key then first goes back inside the hosted page, and closes the screen only at the page's first
 * step. Returns a function for the header's back button, which does the same. Pass a `pageState` that changes
 * whenever the user opens another page.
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
