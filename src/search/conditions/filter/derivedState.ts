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

/** Calculates the stops of the price slider when its bounds have loaded, and stores them. */
export function useUpdatePriceSliderStops(target: MarksKey, bounds: SliderParams): void {
  const dispatch = useAppDispatch();
  useEffect(() => {
    const value = getOptionsArray(bounds.min_price, bounds.max_price);
    dispatch(handleGetPriceOptionsArrayAction({ target, value }));
  }, [dispatch, target, bounds]);
}

/** For each filter, the fields of the store with its search results. */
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

/** A search for electric cars needs the full name of the region. True while the list with these names is loading. */
function mustWaitForRegions(filterKey: FilterKey, { location, conditionSearch }: RootState): boolean {
  if (filterKey !== 'electricSearchData') return false;
  // After the user has set a condition, the number of cars is visible. It has to be updated without waiting.
  if (conditionSearch[filterKey].isConditionSelected) return false;
  return location.isElectricLocationListFetching;
}

/** Calls `retry` when the screen is focused, the app returns to the foreground, or the device is online again. */
function useRetryOnReturnOrReconnect(retry: () => void): void {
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
 * Repeats the search of the filter if another search has replaced its results in the store. This happens if a link has
 * opened the result screen with other conditions.
 */
function useSearchAgainIfResultsWereReplaced(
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
    // The `status` is not part of the filter: the user sets it on the result screen, to see only cars on sale.
    const keyWithoutStatus = getSearchKey({ ...JSON.parse(page.searchKey), status: undefined });
    if (keyWithoutStatus !== getSearchKey(query)) search();
  });
  useEffect(() => {
    if (isFocused) replaceOtherResults();
  }, [isFocused, page]);
}

/**
 * Searches whenever the user changes the filter, to show how many cars match. If the search has failed, the hook
 * returns a function that repeats it.
 */
export function useSearchOnFilterChange(
  filterKey: FilterKey,
  searchAction: PayloadAction<ListingQuery>,
): (() => void) | undefined {
  const errorField = RESULT_FIELDS[filterKey].error;
  const { dispatch, getState } = getStore();

  const isWaiting = useAppSelector((state) => mustWaitForRegions(filterKey, state));
  function search(): void {
    // Check again, because the list of regions may have begun to load after the last render.
    if (!mustWaitForRegions(filterKey, getState())) dispatch(searchAction);
  }
  const searchForNewFilter = useEffectEvent(search);
  useEffect(() => searchForNewFilter(), [searchAction, isWaiting]);

  useRetryOnReturnOrReconnect(() => {
    const hasFailedBefore = !isEmpty(getState().conditionSearch[errorField]);
    if (hasFailedBefore) search();
  });
  useSearchAgainIfResultsWereReplaced(filterKey, searchAction.payload, search);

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
