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
import { useElectricConditions, useNonElectricConditions } from '../useConditions';

/** Keeps the stops of a price slider in step with its bounds. */
export function useUpdatePriceMarks(target: MarksKey, bounds: SliderParams): void {
  const dispatch = useAppDispatch();
  useEffect(() => {
    const value = getOptionsArray(bounds.min_price, bounds.max_price);
    dispatch(handleGetPriceOptionsArrayAction({ target, value }));
  }, [dispatch, target, bounds]);
}

const RESULTS = {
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
 * Counts the cars of each new filter. After a failure it counts again when the filter's screen is focused or the device is
 * online again, and returns a function for the user's own retry.
 *
 * The result list shares the filter's page. It has left it without a count if its own search has failed, and with
 * that of other cars if a link had opened it: their answer may even come after the way back.
 */
export function useCountSearch(
  key: FilterKey,
  search: PayloadAction<ListingQuery>,
): (() => void) | undefined {
  const { page, error, isFetching } = RESULTS[key];
  const { dispatch, getState } = getStore();

  /**
   * Electric cars are counted for a region, whose full name comes with the list of all. While nothing is chosen no count
   * is shown, and can wait for it.
   */
  const lacksRegion = ({ location, conditionSearch }: RootState) =>
    key === 'electricSearchData' &&
    location.isElectricLocationListFetching &&
    !conditionSearch[key].isConditionSelected;
  const isWaiting = useAppSelector(lacksRegion);
  function count(): void {
    // The list may have been asked for since the last render.
    if (!lacksRegion(getState())) dispatch(search);
  }
  const countNew = useEffectEvent(count);
  useEffect(() => countNew(), [search, isWaiting]);

  function countIfFailed(): void {
    if (!isEmpty(getState().conditionSearch[error])) count();
  }
  useOnFocusOrForeground(countIfFailed);
  const isInFront = useIsScreenFocused();
  const countWhenOnline = useEffectEvent(countIfFailed);
  useEffect(() => {
    if (!isInFront) return undefined;
    return onlineManager.subscribe((isOnline) => isOnline && countWhenOnline());
  }, [isInFront]);

  const shown = useAppSelector((state) => state.conditionSearch[page]);
  const replaceOthers = useEffectEvent(() => {
    if (!shown.searchKey || getState().conditionSearch[isFetching]) return;
    // The count of those that are on sale stays.
    const cars = getSearchKey({ ...JSON.parse(shown.searchKey), status: undefined });
    if (cars !== getSearchKey(search.payload)) count();
  });
  useEffect(() => {
    if (isInFront) replaceOthers();
  }, [isInFront, shown]);

  const hasFailed = useAppSelector((state) => !isEmpty(state.conditionSearch[error]));
  return hasFailed ? count : undefined;
}

function useUpdateConditionSelected(target: FilterKey, conditions: ConditionValues): void {
  const dispatch = useAppDispatch();
  const value = Object.values(conditions).some((list) => list.length > 0);
  useEffect(() => {
    dispatch(handleIsConditionSelectedSetAction({ target, value }));
  }, [dispatch, target, value]);
}

/** Keeps the filter's `isConditionSelected` in step with its lists. */
export const useNonElectricConditionSelected = () =>
  useUpdateConditionSelected('nonElectricSearchData', useNonElectricConditions());

export const useElectricConditionSelected = () =>
  useUpdateConditionSelected('electricSearchData', useElectricConditions());
