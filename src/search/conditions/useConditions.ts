import { useMemo } from 'react';
import { shallowEqual } from 'react-redux';

import { getFullCityName } from '@/cars/locationSlice';
import { useAppSelector } from '@/core/state/store';

import { toElectricQuery } from './queries';
import type { ElectricFilter, NonElectricFilter } from './types';

/**
 * Returns the state of a filter without the flag `isConditionSelected`. The flag changes a moment later than the
 * conditions, and would cause a second search.
 */
const getConditionValues = <Filter extends NonElectricFilter | ElectricFilter>({
  isConditionSelected: _,
  ...conditionValues
}: Filter) => conditionValues;

/** The values of the conditions in the filter for non-electric cars. The object stays the same until one changes. */
export const useNonElectricConditionValues = () =>
  useAppSelector(
    ({ conditionSearch }) => getConditionValues(conditionSearch.nonElectricSearchData),
    shallowEqual,
  );

/** The values of the conditions in the filter for electric cars. */
export const useElectricConditionValues = () =>
  useAppSelector(
    ({ conditionSearch }) => getConditionValues(conditionSearch.electricSearchData),
    shallowEqual,
  );

/** The search query for the chosen conditions and the region of the buyer. */
export function useElectricQuery() {
  const conditionValues = useElectricConditionValues();
  const region = useAppSelector(({ selectionList }) => selectionList.cityData);
  const fullCityName = useAppSelector(({ location }) =>
    getFullCityName(location.electricLocationList, region?.city),
  );
  // Each new query object starts a search. `region` is also new if the user picks the same region again. In this way,
  // the user can repeat a failed search.
  return useMemo(
    () => toElectricQuery(conditionValues, fullCityName, region),
    [conditionValues, fullCityName, region],
  );
}
