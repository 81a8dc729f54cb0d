import axios from 'axios';
import { useEffect, useEffectEvent } from 'react';

import type { NewApiEnvelope } from '@/core/api/http';

import { useFetchPointStoreDetail } from '../pointQueries';

const TOO_FEW_POINTS = 40901;

const isTooFewPoints = (failure: unknown) =>
  axios.isAxiosError<NewApiEnvelope | null>(failure) &&
  failure.response?.status === 500 &&
  Number(failure.response.data?.error?.code) === TOO_FEW_POINTS;

type Outcomes = { onAvailable: () => void; onTooFewPoints: () => void };

/** Asks whether the selected product can be bought, and acts on the newest answer. Returns what asks again. */
export function useProductCheck(id: number | undefined, { onAvailable, onTooFewPoints }: Outcomes) {
  const { detailData, refetchDetail, isErrorDetail, isFetching, error, answeredAt } =
    useFetchPointStoreDetail(id);

  const readOutcome = useEffectEvent(() => {
    if (isErrorDetail) {
      if (isTooFewPoints(error)) onTooFewPoints();
    } else if (detailData?.status === 200) onAvailable();
  });
  useEffect(() => {
    if (id !== undefined && !isFetching) readOutcome();
  }, [id, isFetching, answeredAt]);

  return refetchDetail;
}
