import { useEffect, useEffectEvent } from 'react';

import { getRefusal } from '@/core/api/requestFailure';
import { showLoadError } from '@/integrations/pages/pageToasts';

import { hasTooFewPoints } from '../pointApi';
import { showSoldOutToast, useFetchPointStoreDetail } from '../pointQueries';

/** An HTTP status. */
const SOLD_OUT = 409;

type Outcomes = { onAvailable: () => void; onTooFewPoints: () => void };

/** Asks the server whether the member can buy the selected product, and calls the function for the answer. */
export function useProductCheck(id: number | undefined, { onAvailable, onTooFewPoints }: Outcomes) {
  const { detailData, refetchDetail, isErrorDetail, isFetching, error, answeredAt } =
    useFetchPointStoreDetail(id);

  const handleAnswer = useEffectEvent(() => {
    if (!isErrorDetail) {
      if (detailData?.status === 200) onAvailable();
      return;
    }
    const refusal = getRefusal(error);
    if (refusal?.status === 500 && hasTooFewPoints(refusal)) onTooFewPoints();
    else if (refusal?.status === SOLD_OUT) showSoldOutToast();
    else showLoadError();
  });
  useEffect(() => {
    if (id !== undefined && !isFetching) handleAnswer();
    // `answeredAt` changes with each check. So after another tap on the same product, the answer is handled again.
  }, [id, isFetching, answeredAt]);

  return { isChecking: isFetching, checkAgain: refetchDetail };
}
