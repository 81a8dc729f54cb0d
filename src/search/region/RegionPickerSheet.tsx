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

const STAGE_LABELS = ['지역', '세부 지역'];

const hasDivisions = ({ city }: ElectricLocation) => !NO_DIVISION_CITY_LIST.includes(city);

type Props = {
  handleClose: () => void;
  /** Without one the region is that of the search by conditions. */
  target?: 'BrandSearch';
};

/** Picks where an electric car is registered: a city and, for most, one of its divisions. */
export function RegionPickerSheet({ handleClose, target }: Props) {
  const dispatch = useAppDispatch();
  const locations = useAppSelector(({ location }) => location.electricLocationList);
  const isFetching = useAppSelector(({ location }) => location.isElectricLocationListFetching);
  const hasFailed = useAppSelector(({ location }) => Boolean(location.electricLocationErrorData?.message));
  const [opened, setOpened] = useState<ElectricLocation>();
  const showCities = () => setOpened(undefined);

  function pick(region: RegionSelection): void {
    const set = target === 'BrandSearch' ? handleBrandSearchCityDataSetAction : handleCityDataSetAction;
    dispatch(set(region));
    handleClose();
  }

  function pressCity(location: ElectricLocation): void {
    logAction('condition_search_elec_filter_click', REGION_TITLE, { label: location.city });
    if (hasDivisions(location)) setOpened(location);
    else pick({ city: location.city });
  }

  return (
    <SelectorFrame
      title={opened ? '세부 지역을 선택하세요' : '지역을 선택하세요'}
      labels={STAGE_LABELS}
      stage={opened ? 1 : 0}
      selectedSelectorList={opened ? [opened.city] : []}
      handleSelectorClick={(stage) => stage === 0 && showCities()}
      handlePrevStageSet={showCities}
      isLoading={isFetching && !locations?.length}
      hasFailed={hasFailed}
      failureText="지역을 불러오지 못했습니다."
      loadAgain={() => dispatch(handleElectricLocationListLoadAction())}
      handleClose={handleClose}
    >
      {opened
        ? opened.divisionList?.map((division) => (
            <SelectListItem key={division} handleListClick={() => pick({ division, city: opened.city })}>
              <SelectListItemText text={division} />
            </SelectListItem>
          ))
        : locations?.map((location) => (
            <SelectListItem key={location.city} handleListClick={() => pressCity(location)}>
              <SelectListItemText text={location.city} />
              {hasDivisions(location) && (
                <ListItemRightText text={`${location.divisionList?.length ?? 0}개`} />
              )}
            </SelectListItem>
          ))}
    </SelectorFrame>
  );
}
