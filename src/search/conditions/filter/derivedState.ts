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
 * True if a search has to wait until the list of regions is loaded. A search for electric cars needs the full name of
 * the user's region, and this name is in the list. Once the user has set a condition, the number of cars is visible.
 * The search no longer waits then.
 */
const mustWaitForRegions = (filterKey: FilterKey, { location, conditionSearch }: RootState): boolean =>
  filterKey === 'electricSearchData' &&
  location.isElectricLocationListFetching &&
  !conditionSearch[filterKey].isConditionSelected;

/** Calls `retry` when the screen is focused, the app returns to the foreground, or the device is online again. */
function useOnFocusForegroundOrOnline(retry: () => void): void {
  useOnFocusOrForeground(retry);
  const isFocused = useIsScreenFocused();
  const retryWhenOnline = useEffectEvent(retry);
  useEffect(() => {
    if (!isFocused) return undefined;
    return onlineManager.subscribe((isOnline) => {
      if (isOnline) retryWhenOnline();
    });
  }, [isFocused]);
}

/**
 * Calls `search` if the store has the results of other conditions while the filter's screen is focused. The result
 * screen stores its results in the same field, and a link can open that screen with conditions of its own.
 */
function useSearchIfStoreHasOtherResults(
  filterKey: FilterKey,
  query: ListingQuery,
  search: () => void,
): void {
  const fields = RESULT_FIELDS[filterKey];
  const isFocused = useIsScreenFocused();
  const page = useAppSelector((state) => state.conditionSearch[fields.page]);
  const replaceOtherResults = useEffectEvent(() => {
    const isFetching = getStore().getState().conditionSearch[fields.isFetching];
    if (!page.searchKey || isFetching) return;
    // The result screen can be limited to cars on sale (`status`). Its results still belong to this filter then.
    const keyWithoutStatus = getSearchKey({ ...JSON.parse(page.searchKey), status: undefined });
    if (keyWithoutStatus !== getSearchKey(query)) search();
  });
  useEffect(() => {
    if (isFocused) replaceOtherResults();
  }, [isFocused, page]);
}

/**
 * Sends the search that counts the cars for the filter's result bar. It is sent for each new `searchAction`, and again
 * if it has failed or if the store has other results. After a failure, the hook returns a function for the retry
 * button.
 */
export function useSendCountSearch(
  filterKey: FilterKey,
  searchAction: PayloadAction<ListingQuery>,
): (() => void) | undefined {
  const errorField = RESULT_FIELDS[filterKey].error;
  const { dispatch, getState } = getStore();

  const isWaiting = useAppSelector((state) => mustWaitForRegions(filterKey, state));
  function search(): void {
    // `isWaiting` may be outdated here: the list of regions may have begun to load after the last render.
    if (!mustWaitForRegions(filterKey, getState())) dispatch(searchAction);
  }
  const searchForNewFilter = useEffectEvent(search);
  useEffect(() => searchForNewFilter(), [searchAction, isWaiting]);

  useOnFocusForegroundOrOnline(() => {
    const hasFailedBefore = !isEmpty(getState().conditionSearch[errorField]);
    if (hasFailedBefore) search();
  });
  useSearchIfStoreHasOtherResults(filterKey, searchAction.payload, search);

  const hasFailed = useAppSelector((state) => !isEmpty(state.conditionSearch[errorField]));
  return hasFailed ? search : undefined;
}

/** Sets the filter's `isConditionSelected` in the store: true while the user has set at least one condition. */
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
