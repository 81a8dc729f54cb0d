import { useMemo } from 'react';
import { shallowEqual } from 'react-redux';

import { getFullCityName } from '@/cars/locationSlice';
import { useAppSelector } from '@/core/state/store';

import { toElectricQuery } from './queries';
import type { ElectricFilter, NonElectricFilter } from './types';

// Without the flag: it follows the lists a moment later, and must not set off a second search.
const omitSelectedFlag = <Filter extends NonElectricFilter | ElectricFilter>({
  isConditionSelected: _,
  ...lists
}: Filter) => lists;

/** The lists of the filter. The record is a new one exactly when one of them was replaced. */
export const useNonElectricConditions = () =>
  useAppSelector(
    ({ conditionSearch }) => omitSelectedFlag(conditionSearch.nonElectricSearchData),
    shallowEqual,
  );

export const useElectricConditions = () =>
  useAppSelector(({ conditionSearch }) => omitSelectedFlag(conditionSearch.electricSearchData), shallowEqual);

/** The electric filter with its region, as a query. Each choice makes a new one, and that is a reason to search. */
export function useElectricQuery() {
  const conditions = useElectricConditions();
  const region = useAppSelector(({ selectionList }) => selectionList.cityData);
  const city = useAppSelector(({ location }) => getFullCityName(location.electricLocationList, region?.city));
  return useMemo(() => toElectricQuery(conditions, city, region), [conditions, city, region]);
}
