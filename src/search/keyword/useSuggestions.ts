import axios from 'axios';
import { useEffect, useEffectEvent, useState } from 'react';

import { logAction } from '@/core/analytics/logAction';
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

/** The suggestions for what was typed, asked for when the typing pauses. Nothing without a keyword. */
export function useSuggestions(keyword: string | undefined): AutocompleteCar[] | undefined {
  const dispatch = useAppDispatch();
  const { from } = useRouteParams();
  const [suggestions, setSuggestions] = useState<AutocompleteCar[]>();

  const show = useEffectEvent((answered: string, cars?: AutocompleteCar[]) => {
    setSuggestions(cars);
    dispatch(handleKeywordSetAction(answered));
    if (cars?.length === 0) {
      logAction('keywordsearch_wrong_input', answered, { from });
    }
  });

  useEffect(() => {
    if (keyword === undefined) return;
    let isOutdated = false;
    const timer = setTimeout(() => {
      if (!keyword) return show('');
      getSearchedCarList({ keyword }).then(
        (cars) => !isOutdated && show(keyword, cars),
        () => undefined, // What is shown stays, and the next key asks again.
      );
    }, TYPING_PAUSE);
    return () => {
      isOutdated = true;
      clearTimeout(timer);
    };
  }, [keyword]);

  return suggestions;
}
