import type { PayloadAction } from '@reduxjs/toolkit';
import { onlineManager } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';

import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { getStore, useAppDispatch, useAppSelector, type RootState } from '@/core/state/store';
import { isEmpty } from '@/core/utils';

import { getOptionsArray } from '../blocks/sliderStops';
import { getSearchKey } from '../conditionSearchApi';
import {
  handleGetPriceOptionsArrayAction,
  handleIsConditionSelectedSetAction,
  type MarksKey,
} from '../conditionSearchSlice';
import type { ConditionValues, FilterKey, ListingQuery, SliderParams } from '../types';
import { useElectricConditionValues, useNonElectricConditionValues } from '../useConditions';

/** Updates the stops of the price slider in the store whenever the slider's bounds change. */
export function useUpdatePriceMarks(target: MarksKey, bounds: SliderParams): void {
  const dispatch = useAppDispatch();
  useEffect(() => {
    const value = getOptionsArray(bounds.min_price, bounds.max_price);
    dispatch(handleGetPriceOptionsArrayAction({ target, value }));
  }, [dispatch, target, bounds]);
}

/** The fields of the slice with the results of each filter. */
const RESULT_FIELDS = {
  nonElectricSearchData: {
    page: 'nonElectricSearchResultData',
    error: 'nonElectricSearchResultErrorData',
    isFetching: 'isNonElectricSearchResultDataFetching',
  },
  electricSearchData: {
    page: 'electricSearchResultData',
    error: 'electricSearchResultErrorData',
    isFetching: 'isElectricSearchResultDataFetching',
  },
} as const;

/**
 * True if a search has to wait for the list of regions. Electric cars are searched for one region, and its full name
 * comes with that list. Once the user has set a condition, the number of cars is visible, and the search no longer
 * waits.
 */
const mustWaitForRegions = (filterKey: FilterKey, { location, conditionSearch }: RootState): boolean =>
  filterKey === 'electricSearchData' &&
  location.isElectricLocationListFetching &&
  !conditionSearch[filterKey].isConditionSelected;

/**
 * Sends the search that counts the cars for the filter's result bar. It is sent for each new `searchAction`, and again
 * in two cases:
 * - The last search has failed, and now the filter's screen gets the focus, the app returns to the foreground, or the
 *   device is online again. After a failure, the hook also returns a function for the retry button.
 * - The store contains the results of other conditions when the user returns to the filter's screen. The result screen
 *   stores its results in the same fields, and a link can open it with conditions of its own.
 */
export function useCountSearch(
  filterKey: FilterKey,
  searchAction: PayloadAction<ListingQuery>,
): (() => void) | undefined {
  const fields = RESULT_FIELDS[filterKey];
  const { dispatch, getState } = getStore();

  const isWaiting = useAppSelector((state) => mustWaitForRegions(filterKey, state));
  function search(): void {
    // `isWaiting` may be outdated here: the list of regions may have begun to load after the last render.
    if (!mustWaitForRegions(filterKey, getState())) dispatch(searchAction);
  }
  const searchForNewFilter = useEffectEvent(search);
  useEffect(() => searchForNewFilter(), [searchAction, isWaiting]);

  function retryIfFailed(): void {
    if (!isEmpty(getState().conditionSearch[fields.error])) search();
  }
  useOnFocusOrForeground(retryIfFailed);
  const isFocused = useIsScreenFocused();
  const retryWhenOnline = useEffectEvent(retryIfFailed);
  useEffect(() => {
    if (!isFocused) return undefined;
    return onlineManager.subscribe((isOnline) => {
      if (isOnline) retryWhenOnline();
    });
  }, [isFocused]);

  const page = useAppSelector((state) => state.conditionSearch[fields.page]);
  const replaceOtherResults = useEffectEvent(() => {
    if (!page.searchKey || getState().conditionSearch[fields.isFetching]) return;
    // The result screen can be limited to cars on sale (`status`). Its results still belong to this filter then.
    const keyWithoutStatus = getSearchKey({ ...JSON.parse(page.searchKey), status: undefined });
    if (keyWithoutStatus !== getSearchKey(searchAction.payload)) search();
  });
  useEffect(() => {
    if (isFocused) replaceOtherResults();
  }, [isFocused, page]);

  const hasFailed = useAppSelector((state) => !isEmpty(state.conditionSearch[fields.error]));
  return hasFailed ? search : undefined;
}

/**
 * Updates the filter's `isConditionSelected` in the store: it is true while the user has set at least one condition.
 */
function useUpdateConditionSelected(target: FilterKey, conditionValues: ConditionValues): void {
  const dispatch = useAppDispatch();
  const value = Object.values(conditionValues).some((list) => list.length > 0);
  useEffect(() => {
    dispatch(handleIsConditionSelectedSetAction({ target, value }));
  }, [dispatch, target, value]);
}

export const useNonElectricConditionSelected = () =>
  useUpdateConditionSelected('nonElectricSearchData', useNonElectricConditionValues());

export const useElectricConditionSelected = () =>
  useUpdateConditionSelected('electricSearchData', useElectricConditionValues());
