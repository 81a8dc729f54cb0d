/*
 * Turns one or two taps into a region in the store. `openedCity` is the only local state and
 * decides the stage: undefined shows the cities, a city shows its divisions. A tap on a city
 * either opens that second stage or finishes at once, and both ways end in `selectRegion`, which
 * dispatches and closes the sheet. The cities come from the store; the sheet dispatches their
 * loading only for a retry, so the first load has to be started elsewhere.
 */
import { useState } from 'react';

import { handleElectricLocationListLoadAction } from '@/cars/locationSlice';
import { ListItemRightText, SelectListItemText } from '@/cars/pickers/rowParts';
import { SelectorFrame } from '@/cars/pickers/SelectorFrame';
import { handleBrandSearchCityDataSetAction, handleCityDataSetAction } from '@/cars/selectionListSlice';
import type { ElectricLocation, RegionSelection } from '@/cars/types';
import { logAction } from '@/core/analytics/logAction';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { SelectListItem } from '@/ui/modals/selectSheetParts';

import { NO_DIVISION_CITY_LIST } from './noDivisionCities';
import { REGION_TITLE } from './RegionDropdown';

/**
 * The position is the stage number: 0 for the cities, 1 for the divisions.
 */
const STAGE_LABELS = ['지역', '세부 지역'];

/**
 * Decided by the fixed list of names, not by `divisionList`. A city outside that list opens the
 * second stage even if it came without divisions, and its row then says "0개".
 */
const hasDivisions = ({ city }: ElectricLocation) => !NO_DIVISION_CITY_LIST.includes(city);

type Props = {
  handleClose: () => void;
  /**
   * "BrandSearch" sets the region for the price list of electric cars. By default, the sheet sets the region for the
   * search by conditions.
   */
  target?: 'BrandSearch';
};

/**
 * Lets the user select a region: a city or province, and usually also a division of it. The subsidy for an electric car
 * depends on the region.
 */
export function RegionPickerSheet({ handleClose, target }: Props) {
  const dispatch = useAppDispatch();
  const locations = useAppSelector(({ location }) => location.electricLocationList);
  const isFetching = useAppSelector(({ location }) => location.isElectricLocationListFetching);
  // A failure counts only if the stored error has a message that isn't empty.
  const hasFailed = useAppSelector(({ location }) => Boolean(location.electricLocationErrorData?.message));
  const [openedCity, setOpenedCity] = useState<ElectricLocation>();
  const showCities = () => setOpenedCity(undefined);

  // `target` only chooses which action receives the region, so the two selections are kept apart.
  // The rest is the same for both.
  function selectRegion(region: RegionSelection): void {
    const setRegionAction =
      target === 'BrandSearch' ? handleBrandSearchCityDataSetAction : handleCityDataSetAction;
    dispatch(setRegionAction(region));
    handleClose();
  }

  // For example, "서울" is in the list without divisions, so `{ city: '서울' }` is dispatched and the
  // sheet closes. "경기" is not, so its divisions open and nothing is dispatched until one is
  // tapped. The tap on the city is logged in both cases.
  function openDivisionsOrSelect(location: ElectricLocation): void {
    logAction('condition_search_elec_filter_click', REGION_TITLE, { label: location.city });
    if (hasDivisions(location)) setOpenedCity(location);
    else selectRegion({ city: location.city });
  }

  // Loading is shown only while there are no cities yet, so a reload doesn't hide a list that is
  // already there.
  return (
    <SelectorFrame
      title={openedCity ? '세부 지역을 선택하세요' : '지역을 선택하세요'}
      labels={STAGE_LABELS}
      stage={openedCity ? 1 : 0}
      selectedSelectorList={openedCity ? [openedCity.city] : []}
      handleSelectorClick={(stage) => {
        // Only the first stage can be returned to. A tap on stage 1 changes nothing, since there
        // may be no opened city to show.
        if (stage === 0) showCities();
      }}
      handlePrevStageSet={showCities}
      isLoading={isFetching && !locations?.length}
      hasFailed={hasFailed}
      failureText="지역을 불러오지 못했습니다."
      loadAgain={() => dispatch(handleElectricLocationListLoadAction())}
      handleClose={handleClose}
    >
      {openedCity
        ? openedCity.divisionList?.map((division) => (
            <SelectListItem
              key={division}
              handleListClick={() => selectRegion({ division, city: openedCity.city })}
            >
              <SelectListItemText text={division} />
            </SelectListItem>
          ))
        : locations?.map((location) => (
            <SelectListItem key={location.city} handleListClick={() => openDivisionsOrSelect(location)}>
              <SelectListItemText text={location.city} />
              {hasDivisions(location) && (
                <ListItemRightText text={`${location.divisionList?.length ?? 0}개`} />
              )}
            </SelectListItem>
          ))}
    </SelectorFrame>
  );
}
