import { useMemo } from 'react';
import { shallowEqual } from 'react-redux';

import { getFullCityName } from '@/cars/locationSlice';
import { useAppSelector } from '@/core/state/store';

import { toElectricQuery } from './queries';
import type { ElectricFilter, NonElectricFilter } from './types';

// `isConditionSelected` is updated a moment after the lists. With it, each change of the filter would cause two
// searches.
const omitSelectedFlag = <Filter extends NonElectricFilter | ElectricFilter>({
  isConditionSelected: _,
  ...conditionValues
}: Filter) => conditionValues;

/** The values of the filter's conditions. The returned object is a new one only if the user has changed a condition. */
export const useNonElectricConditions = () =>
  useAppSelector(
    ({ conditionSearch }) => omitSelectedFlag(conditionSearch.nonElectricSearchData),
    shallowEqual,
  );

/** The same for the filter for electric cars. */
export const useElectricConditions = () =>
  useAppSelector(({ conditionSearch }) => omitSelectedFlag(conditionSearch.electricSearchData), shallowEqual);

/**
 * The search query for the chosen conditions and the buyer's region. The screens search for each new query object. If
 * the user picks the same region again, the object is also a new one, and so a failed search is repeated.
 */
export function useElectricQuery() {
  const conditions = useElectricConditions();
  const region = useAppSelector(({ selectionList }) => selectionList.cityData);
  const fullCityName = useAppSelector(({ location }) =>
    getFullCityName(location.electricLocationList, region?.city),
  );
  return useMemo(() => toElectricQuery(conditions, fullCityName, region), [conditions, fullCityName, region]);
}
