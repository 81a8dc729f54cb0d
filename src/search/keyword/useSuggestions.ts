import { useQuery } from '@tanstack/react-query';
import axios from 'axios';
import { useEffect, useEffectEvent, useState } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { sameForEveryone } from '@/core/api/query';
import { urls } from '@/core/config/environment';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppDispatch } from '@/core/state/store';

import { handleKeywordSetAction } from './keywordSearchSlice';
import type { AutocompleteCar } from './types';

const TYPING_PAUSE = 200;

/** This service gets none of the app's headers. A reply without a list suggests nothing. */
export async function getSearchedCarList({ keyword }: { keyword: string }): Promise<AutocompleteCar[]> {
  const { data } = await axios.get<AutocompleteCar[] | null>(
    `${urls.autoCompleteServer}/api/autocomplete/search/keyword?text=${encodeURIComponent(keyword)}`,
  );
  return Array.isArray(data) ? data : [];
}

type Answer = { keyword: string; cars?: AutocompleteCar[] };

/** Asks when the typing pauses. The next key aborts the query. */
async function suggest(keyword: string, signal: AbortSignal): Promise<Answer> {
  await new Promise((resolve) => setTimeout(resolve, TYPING_PAUSE));
  return keyword && !signal.aborted ? { keyword, cars: await getSearchedCarList({ keyword }) } : { keyword };
}

/** The suggestions for what was typed. Nothing without a keyword. */
export function useSuggestions(keyword: string | undefined): AutocompleteCar[] | undefined {
  const dispatch = useAppDispatch();
  const { from } = useRouteParams();
  const { data } = useQuery({
    queryKey: ['autocomplete', keyword],
    queryFn: ({ signal }) => suggest(keyword!, signal),
    enabled: keyword !== undefined,
    ...sameForEveryone,
    // Every key asks anew. After a failure what is shown stays, until the next one.
    gcTime: 0,
    retry: false,
  });
  const [answer, setAnswer] = useState<Answer>();
  if (data && data !== answer) setAnswer(data);

  const report = useEffectEvent((answered: Answer) => {
    dispatch(handleKeywordSetAction(answered.keyword));
    if (answered.cars?.length === 0) logAction('keywordsearch_wrong_input', answered.keyword, { from });
  });
  useEffect(() => {
    if (answer) report(answer);
  }, [answer]);

  return answer?.cars;
}
