import { useEffect } from 'react';

import { useAppDispatch } from '@/core/state/store';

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
