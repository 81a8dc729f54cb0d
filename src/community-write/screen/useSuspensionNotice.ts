/*
 * Shows the suspension notice after a new post or an edit was refused with the code `SUSPENDED`,
 * but waits until sending has ended.
 */
import { useEffect } from 'react';

import { useAppSelector } from '@/core/state/store';
import { SUSPENDED } from '@/posts/communityDetailState';
import { showSuspensionNotice } from '@/posts/showSuspensionNotice';

export function useSuspensionNotice(isSending: boolean): void {
  // If both errors match, the one from the new post wins.
  const refusal = useAppSelector(({ community }) =>
    [community.writeSubmitErrorData, community.contentUpdateErrorData].find(
      (error) => error?.error_code === SUSPENDED,
    ),
  );

  useEffect(() => {
    if (!refusal || isSending) return;
    showSuspensionNotice(refusal);
  }, [refusal, isSending]);
}
