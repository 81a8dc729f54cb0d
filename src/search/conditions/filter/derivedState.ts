import type { UnknownAction } from '@reduxjs/toolkit';
import { useEffect } from 'react';

import { useWhenInFront } from '@/core/navigation/useWhenInFront';
import { getStore, useAppDispatch } from '@/core/state/store';
import { isEmpty } from '@/core/utils';

import { getOptionsArray } from '../blocks/stops';
import {
  handleGetPriceOptionsArrayAction,
  handleIsConditionSelectedSetAction,
  type MarksKey,
} from '../conditionSearchSlice';
import type { Conditions, FilterKey, SliderParams } from '../types';
import { useElectricConditions, useNonElectricConditions } from '../useConditions';

/** Keeps the stops of a price slider in step with its bounds. */
export function usePriceMarks(target: MarksKey, bounds: SliderParams): void {
  const dispatch = useAppDispatch();
  useEffect(() => {
    const value = getOptionsArray(bounds.min_price, bounds.max_price);
    dispatch(handleGetPriceOptionsArrayAction({ target, value }));
  }, [dispatch, target, bounds]);
}

/** The result list shares the filter's page, and has left it without a count if its own search has failed. */
export function useSearchAfterFailure(
  error: 'nonElectricSearchResultErrorData' | 'electricSearchResultErrorData',
  search: UnknownAction,
): void {
  useWhenInFront(() => {
    const { dispatch, getState } = getStore();
    if (!isEmpty(getState().conditionSearch[error])) dispatch(search);
  });
}

function useConditionSelected(target: FilterKey, conditions: Conditions): void {
  const dispatch = useAppDispatch();
  const value = Object.values(conditions).some((list) => list.length > 0);
  useEffect(() => {
    dispatch(handleIsConditionSelectedSetAction({ target, value }));
  }, [dispatch, target, value]);
}

/** Keeps the filter's `isConditionSelected` in step with its lists. */
export const useNonElectricConditionSelected = () =>
  useConditionSelected('nonElectricSearchData', useNonElectricConditions());

export const useElectricConditionSelected = () =>
  useConditionSelected('electricSearchData', useElectricConditions());
