import { useQuery } from '@tanstack/react-query';
import axios from 'axios';
import { useEffect, useEffectEvent, useState } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { sameForEveryone } from '@/core/api/query';
import { requireList } from '@/core/api/requests';
import { urls } from '@/core/config/environment';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppDispatch } from '@/core/state/store';

import { handleKeywordSetAction } from './keywordSearchSlice';
import type { AutocompleteCar } from './types';

/** Milliseconds from the last change of the keyword to the request. */
const TYPING_PAUSE = 200;

/** Requests the suggestions for a keyword. */
export async function getSearchedCarList({ keyword }: { keyword: string }): Promise<AutocompleteCar[]> {
  // Unlike `apiClient`, `axios` sends neither the token nor the other headers of the app.
  const { data } = await axios.get<AutocompleteCar[] | null>(
    `${urls.autoCompleteServer}/api/autocomplete/search/keyword?text=${encodeURIComponent(keyword)}`,
  );
  return requireList(data || null); // An empty body also means that there are no suggestions.
}

type Result = {
  keyword: string;
  /** Undefined for an empty keyword. */
  cars?: AutocompleteCar[];
};

/** Waits until the user has stopped typing, and then requests the suggestions. */
async function requestSuggestionsAfterPause(keyword: string, signal: AbortSignal): Promise<Result> {
  await new Promise((resolve) => setTimeout(resolve, TYPING_PAUSE));
  // The signal is aborted if the keyword has changed during the pause.
  if (!keyword || signal.aborted) return { keyword };
  const cars = await getSearchedCarList({ keyword });
  return { keyword, cars };
}

/**
 * True if one keyword is the beginning of the other, such as "그랜" and "그랜저". The user is then probably still typing
 * or deleting the same word.
 */
function isStillTypingSameWord(keyword: string, otherKeyword: string): boolean {
  const [shorter, longer] =
    keyword.length < otherKeyword.length ? [keyword, otherKeyword] : [otherKeyword, keyword];
  // Ignore the last syllable, because in Korean, the next key can still change it: "압" becomes "아바".
  const hasSameSyllables = longer.startsWith(shorter.slice(0, -1));
  // If there is only one syllable, at least its first letter must be the same. NFKD splits syllables into letters.
  const firstLetter = shorter.normalize('NFKD').charAt(0);
  const hasSameFirstLetter = longer.normalize('NFKD').startsWith(firstLetter);
  return hasSameSyllables && hasSameFirstLetter;
}

/** Returns the suggestions for the keyword while the user types. Undefined until there is a result. */
export function useSuggestions(keyword: string | undefined): AutocompleteCar[] | undefined {
  const dispatch = useAppDispatch();
  const { from } = useRouteParams();
  const { data, isLoadingError } = useQuery({
    queryKey: ['autocomplete', keyword],
    queryFn: ({ signal }) => requestSuggestionsAfterPause(keyword!, signal),
    enabled: keyword !== undefined,
    ...sameForEveryone,
    // Results are not cached: if the user types the same keyword again, the app sends a new request.
    gcTime: 0,
    retry: false,
  });
  /** The last result. It is still needed while `data` is undefined: during the next request, and after a failure. */
  const [lastResult, setLastResult] = useState<Result>();
  // After a failed request, the suggestions for the previous keyword stay. But if there were none, the screen must not
  // continue to say "no results": the user would think that this is about the new keyword.
  const mustClearLastResult = isLoadingError && !lastResult?.cars?.length;
  const result = data ?? (mustClearLastResult ? undefined : lastResult);
  if (result !== lastResult) setLastResult(result);

  const reportResult = useEffectEvent((received: Result) => {
    dispatch(handleKeywordSetAction(received.keyword));
    if (received.cars?.length === 0) logAction('keywordsearch_wrong_input', received.keyword, { from });
  });
  useEffect(() => {
    if (lastResult) reportResult(lastResult);
  }, [lastResult]);

  // The suggestions for "그랜" stay visible while the user continues to type "그랜저".
  const isForSameWord = lastResult && isStillTypingSameWord(lastResult.keyword, keyword ?? '');
  return isForSameWord ? lastResult.cars : undefined;
}
