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

/** Milliseconds from the last change of the keyword to the request. */
const TYPING_PAUSE = 200;

/**
 * Requests the suggestions for a keyword. This server gets none of the headers that the app sends to its other servers,
 * such as the token. If the response isn't a list, there are no suggestions.
 */
export async function getSearchedCarList({ keyword }: { keyword: string }): Promise<AutocompleteCar[]> {
  const { data } = await axios.get<AutocompleteCar[] | null>(
    `${urls.autoCompleteServer}/api/autocomplete/search/keyword?text=${encodeURIComponent(keyword)}`,
  );
  return Array.isArray(data) ? data : [];
}

type Result = {
  keyword: string;
  /** Undefined for an empty keyword. */
  cars?: AutocompleteCar[];
};

/**
 * Requests the suggestions for a keyword as soon as the user stops typing. If the keyword changes before, the signal is
 * aborted, and no request is sent.
 */
async function requestSuggestionsAfterPause(keyword: string, signal: AbortSignal): Promise<Result> {
  await new Promise((resolve) => setTimeout(resolve, TYPING_PAUSE));
  if (!keyword || signal.aborted) return { keyword };
  const cars = await getSearchedCarList({ keyword });
  return { keyword, cars };
}

/**
 * True if the user may still be typing the same word, or deleting its end. Then the shorter keyword is the beginning of
 * the longer one. Only the last syllable of the shorter keyword may differ, because in Korean the next key can still
 * change this syllable. For example, "압" becomes "아바".
 */
function isSameWordInProgress(keyword: string, otherKeyword: string): boolean {
  const [shorter, longer] =
    keyword.length < otherKeyword.length ? [keyword, otherKeyword] : [otherKeyword, keyword];
  // NFKD splits each Korean syllable into its letters.
  const firstLetter = shorter.normalize('NFKD').charAt(0);
  return longer.startsWith(shorter.slice(0, -1)) && longer.normalize('NFKD').startsWith(firstLetter);
}

/**
 * Returns the suggestions for the keyword that the user types. Undefined without a keyword, and until the first result
 * is received.
 */
export function useSuggestions(keyword: string | undefined): AutocompleteCar[] | undefined {
  const dispatch = useAppDispatch();
  const { from } = useRouteParams();
  const { data, isLoadingError } = useQuery({
    queryKey: ['autocomplete', keyword],
    queryFn: ({ signal }) => requestSuggestionsAfterPause(keyword!, signal),
    enabled: keyword !== undefined,
    ...sameForEveryone,
    // Results are not cached. If the user types the same keyword again, the app sends a new request.
    gcTime: 0,
    retry: false,
  });
  /** The result that was received last. `data` is undefined while the next request is pending, and if it fails. */
  const [lastResult, setLastResult] = useState<Result>();
  // After a failed request, the old suggestions stay. An old result without cars is cleared instead. Otherwise the app
  // would show that it has found nothing for the new keyword, too.
  const shouldClear = isLoadingError && !lastResult?.cars?.length;
  const result = data ?? (shouldClear ? undefined : lastResult);
  if (result !== lastResult) setLastResult(result);

  const reportResult = useEffectEvent((received: Result) => {
    dispatch(handleKeywordSetAction(received.keyword));
    if (received.cars?.length === 0) logAction('keywordsearch_wrong_input', received.keyword, { from });
  });
  useEffect(() => {
    if (lastResult) reportResult(lastResult);
  }, [lastResult]);

  // While the user continues to type a word, the old suggestions stay until the new ones are received.
  return lastResult && isSameWordInProgress(lastResult.keyword, keyword ?? '') ? lastResult.cars : undefined;
}
