/*
 * Shows the search form for electric cars and keeps its result count up to date. On mount it sets
 * the region, then requests the region list and the slider bounds. Each change of the query gives
 * a new search action, which the hook from `derivedState` dispatches. The count comes back through
 * the store to the bar below the form. The region has its own section above the conditions,
 * because it is kept in `selectionList` and not among the filter's lists.
 */
import { useEffect, useMemo, useState } from 'react';

import { handleElectricBrandDataLoadAction } from '@/cars/carSlice';
import { handleElectricLocationListLoadAction } from '@/cars/locationSlice';
import { handleCityDataSetAction } from '@/cars/selectionListSlice';
import { ELECTRIC_SEARCH_RESULT } from '@/core/navigation/routeNames';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { BottomPopup } from '@/ui/modals/BottomPopup';

import { getRegionLabel, REGION_TITLE, RegionDropdown } from '../../region/RegionDropdown';
import { RegionPickerSheet } from '../../region/RegionPickerSheet';
import { SearchResultBar } from '../blocks/SearchResultBar';
import { SEARCH_CAR_TYPE_NAME } from '../choices';
import { handleElectricSearchDataResetAction } from '../conditionSearchSlice';
import { REGION_HELP } from '../help/helpTexts';
import { useHeadingWithHelp } from '../help/useHeadingWithHelp';
import { loadElectricBoundsAction, searchElectricAction } from '../searchWorkers';
import { useElectricConditionValues, useElectricQuery } from '../useConditions';
import { getElectricEventData } from './conditionEventData';
import {
  useSearchOnFilterChange,
  useElectricConditionSelected,
  useUpdatePriceSliderStops,
} from './derivedState';
import { FilterForm } from './FilterForm';

/** Lets the user select a region. The subsidy for an electric car depends on the region, and so does the price. */
function RegionSection() {
  const region = useAppSelector(({ selectionList }) => selectionList.cityData);
  const { heading, sheet } = useHeadingWithHelp(REGION_TITLE, REGION_HELP);
  const [isPickerOpen, setIsPickerOpen] = useState(false);
  // Goes to both the popup and the sheet inside it, so that either of them can close the picker.
  const closePicker = () => setIsPickerOpen(false);
  return (
    <>
      <RegionDropdown
        {...heading}
        subText="필수"
        dropdownName={getRegionLabel(region)}
        handleDropdownPress={() => setIsPickerOpen(true)}
      />
      <BottomPopup isShow={isPickerOpen} handleClose={closePicker}>
        <RegionPickerSheet handleClose={closePicker} />
      </BottomPopup>
      {sheet}
    </>
  );
}

/** The filter for electric cars. A bar below the form shows how many cars match, and opens the results. */
export function ElectricConditionSearch() {
  const dispatch = useAppDispatch();
  const conditionValues = useElectricConditionValues();
  const query = useElectricQuery();
  const isSelected = useAppSelector((state) => state.conditionSearch.electricSearchData.isConditionSelected);
  const bounds = useAppSelector((state) => state.conditionSearch.electricSliderData);
  const count = useAppSelector((state) => state.conditionSearch.electricSearchResultData.total_count);
  // False while the list is undefined: only a list that exists and is empty counts.
  const hasNoBrands = useAppSelector(({ car }) => car.electricBrandList?.length === 0);

  // Sets 서울 each time the form mounts, replacing a region chosen earlier. This effect has to stand
  // before the search hook: effects run in order, so the hook's check for a loading region list
  // already sees what these dispatches changed.
  useEffect(() => {
    dispatch(handleCityDataSetAction({ city: '서울' }));
    dispatch(handleElectricLocationListLoadAction());
    dispatch(loadElectricBoundsAction());
  }, [dispatch]);
  // The hook searches when the identity of this action changes. Without `useMemo`, each render
  // would create a new action and start another search. `retrySearch` is undefined unless the last
  // search failed.
  const retrySearch = useSearchOnFilterChange(
    'electricSearchData',
    useMemo(() => searchElectricAction(query), [query]),
  );
  useUpdatePriceSliderStops('electricPriceOptionsMarks', bounds);
  useElectricConditionSelected();

  /** Only the detailed search shows the brands, so they are loaded when the user opens it. */
  function loadMissingBrands(): void {
    if (hasNoBrands) dispatch(handleElectricBrandDataLoadAction());
  }

  return (
    <FilterForm
      searchType={SEARCH_CAR_TYPE_NAME.electricCar}
      filterKey="electricSearchData"
      topSection={<RegionSection />}
      onDetailOpen={loadMissingBrands}
    >
      <SearchResultBar
        isSelected={isSelected}
        searchType={SEARCH_CAR_TYPE_NAME.electricCar}
        totalNum={count}
        retrySearch={retrySearch}
        target={ELECTRIC_SEARCH_RESULT}
        resultDataForAirbridge={getElectricEventData(conditionValues, bounds, query.city)}
        handleResetPress={() => dispatch(handleElectricSearchDataResetAction())}
      />
    </FilterForm>
  );
}
