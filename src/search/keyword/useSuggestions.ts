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

/**
 * Whether somebody may have typed on from one to the other, or taken letters back. The last syllable may have been in the
 * making: after "압" comes "아바".
 */
function isOneWord(a: string, b: string): boolean {
  const [short, long] = a.length < b.length ? [a, b] : [b, a];
  const firstLetter = short.normalize('NFKD').charAt(0);
  return long.startsWith(short.slice(0, -1)) && long.normalize('NFKD').startsWith(firstLetter);
}

/** The suggestions for what was typed. Nothing without a keyword. */
export function useSuggestions(keyword: string | undefined): AutocompleteCar[] | undefined {
  const dispatch = useAppDispatch();
  const { from } = useRouteParams();
  const { data, isLoadingError } = useQuery({
    queryKey: ['autocomplete', keyword],
    queryFn: ({ signal }) => suggest(keyword!, signal),
    enabled: keyword !== undefined,
    ...sameForEveryone,
    // Every key asks anew.
    gcTime: 0,
    retry: false,
  });
  const [answer, setAnswer] = useState<Answer>();
  // Cars outlast a lost request. That nothing was found for the keyword before says nothing about this one.
  const former = isLoadingError && !answer?.cars?.length ? undefined : answer;
  const latest = data ?? former;
  if (latest !== answer) setAnswer(latest);

  const report = useEffectEvent((answered: Answer) => {
    dispatch(handleKeywordSetAction(answered.keyword));
    if (answered.cars?.length === 0) logAction('keywordsearch_wrong_input', answered.keyword, { from });
  });
  useEffect(() => {
    if (answer) report(answer);
  }, [answer]);

  // Whoever types on sees the former suggestions until the new ones come.
  return answer && isOneWord(answer.keyword, keyword ?? '') ? answer.cars : undefined;
}
