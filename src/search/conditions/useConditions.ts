import { useMemo } from 'react';
import { shallowEqual } from 'react-redux';

import { getFullCityName } from '@/cars/locationSlice';
import { useAppSelector } from '@/core/state/store';

import { toElectricQuery } from './queries';
import type { ElectricFilter, NonElectricFilter } from './types';

/**
 * Returns the state of a filter without `isConditionSelected`. That flag is updated a moment after the condition that
 * the user has changed. With the flag, the values would change twice, and the screens would search twice.
 */
const omitSelectedFlag = <Filter extends NonElectricFilter | ElectricFilter>({
  isConditionSelected: _,
  ...conditionValues
}: Filter) => conditionValues;

/**
 * The values of the conditions in the filter for non-electric cars. The returned object only changes when the user
 * changes a condition.
 */
export const useNonElectricConditionValues = () =>
  useAppSelector(
    ({ conditionSearch }) => omitSelectedFlag(conditionSearch.nonElectricSearchData),
    shallowEqual,
  );

/** The values of the conditions in the filter for electric cars. */
export const useElectricConditionValues = () =>
  useAppSelector(({ conditionSearch }) => omitSelectedFlag(conditionSearch.electricSearchData), shallowEqual);

/**
 * The search query for the chosen conditions and the buyer's region. The screens search for each new query object. If
 * the user picks the same region again, the object is also a new one, and so a failed search is repeated.
 */
export function useElectricQuery() {
  const conditionValues = useElectricConditionValues();
  const region = useAppSelector(({ selectionList }) => selectionList.cityData);
  const fullCityName = useAppSelector(({ location }) =>
    getFullCityName(location.electricLocationList, region?.city),
  );
  return useMemo(
    () => toElectricQuery(conditionValues, fullCityName, region),
    [conditionValues, fullCityName, region],
  );
}
