/*
 * Shows the search form for non-electric cars, with a live count of the matches. The conditions in
 * the store are turned into a query and the query into a search action, and the total returns
 * through the store to the bar below the form. No region is involved, so the first search does not
 * wait for a list of regions as the electric one can.
 */
import { useEffect, useMemo } from 'react';

import { handleBrandDataLoadAction } from '@/cars/carSlice';
import { NON_ELECTRIC_SEARCH_RESULT } from '@/core/navigation/routeNames';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { SearchResultBar } from '../blocks/SearchResultBar';
import { SEARCH_CAR_TYPE_NAME } from '../choices';
import { handleNonElectricSearchDataResetAction } from '../conditionSearchSlice';
import { toNonElectricQuery } from '../queries';
import { loadNonElectricBoundsAction, searchNonElectricAction } from '../searchWorkers';
import { useNonElectricConditionValues } from '../useConditions';
import { getNonElectricEventData } from './conditionEventData';
import {
  useSearchOnFilterChange,
  useNonElectricConditionSelected,
  useUpdatePriceSliderStops,
} from './derivedState';
import { FilterForm } from './FilterForm';

/** The filter for non-electric cars. A bar below the form shows how many cars match, and opens the results. */
export function NonElectricConditionSearch() {
  const dispatch = useAppDispatch();
  const conditionValues = useNonElectricConditionValues();
  // Written by `useNonElectricConditionSelected` below, in an effect, so it follows a change of
  // the conditions by one more render.
  const isSelected = useAppSelector(
    (state) => state.conditionSearch.nonElectricSearchData.isConditionSelected,
  );
  const bounds = useAppSelector((state) => state.conditionSearch.nonElectricSliderData);
  const count = useAppSelector((state) => state.conditionSearch.nonElectricSearchResultData.total_count);
  const hasNoBrands = useAppSelector(({ car }) => car.brandList?.length === 0);

  useEffect(() => {
    dispatch(loadNonElectricBoundsAction());
  }, [dispatch]);
  // Runs again whenever `bounds` changes, so the stops follow the loaded prices. The price slider
  // reads them from this field.
  useUpdatePriceSliderStops('nonElectricPriceOptionsMarks', bounds);
  // Memoized on the condition values, because the hook dispatches a search for each new action
  // object. A render caused by a new count therefore does not search again.
  const retrySearch = useSearchOnFilterChange(
    'nonElectricSearchData',
    useMemo(() => searchNonElectricAction(toNonElectricQuery(conditionValues)), [conditionValues]),
  );
  useNonElectricConditionSelected();

  /** Only the detailed search shows the brands, so they are loaded when the user opens it. */
  function loadMissingBrands(): void {
    if (hasNoBrands) dispatch(handleBrandDataLoadAction());
  }

  return (
    <FilterForm
      searchType={SEARCH_CAR_TYPE_NAME.nonElectricCar}
      filterKey="nonElectricSearchData"
      onDetailOpen={loadMissingBrands}
    >
      <SearchResultBar
        isSelected={isSelected}
        searchType={SEARCH_CAR_TYPE_NAME.nonElectricCar}
        totalNum={count}
        retrySearch={retrySearch}
        target={NON_ELECTRIC_SEARCH_RESULT}
        resultDataForAirbridge={getNonElectricEventData(conditionValues, bounds)}
        handleResetPress={() => dispatch(handleNonElectricSearchDataResetAction())}
      />
    </FilterForm>
  );
}
