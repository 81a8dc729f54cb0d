import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { handleElectricLocationListLoadAction } from '@/cars/locationSlice';
import { ListItemRightText, RowsSkeleton, SelectListItemText } from '@/cars/pickers/rowParts';
import { SelectorBreadcrumb } from '@/cars/pickers/SelectorBreadcrumb';
import { SelectSheetScrollArea } from '@/cars/pickers/SelectSheetScrollArea';
import { handleBrandSearchCityDataSetAction, handleCityDataSetAction } from '@/cars/selectionListSlice';
import type { ElectricLocation, RegionSelection } from '@/cars/types';
import { logAction } from '@/core/analytics/logAction';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { setScrollToTop } from '@/core/utils';
import { LoadFailure } from '@/ui/layout/LoadFailure';
import { HomeIndicatorSpace } from '@/ui/modals/HomeIndicatorSpace';
import { SelectListItem, SelectSheetHeader } from '@/ui/modals/selectSheetParts';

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
  const hasFailed = useAppSelector(({ location }) => Boolean(location.electricLocationErrorData?.message));
  const [opened, setOpened] = useState<ElectricLocation>();
  const scroller = useRef<ScrollView>(null);
  const showCities = () => setOpened(undefined);

  function pick(region: RegionSelection): void {
    const set = target === 'BrandSearch' ? handleBrandSearchCityDataSetAction : handleCityDataSetAction;
    dispatch(set(region));
    handleClose();
  }

  function pressCity(location: ElectricLocation): void {
    logAction('condition_search_elec_filter_click', REGION_TITLE, { label: location.city });
    if (!hasDivisions(location)) {
      pick({ city: location.city });
      return;
    }
    setScrollToTop(scroller);
    setOpened(location);
  }

  return (
    <View style={styles.sheet}>
      <SelectSheetHeader
        isBackBtn
        isBackBtnActive={Boolean(opened)}
        title={opened ? '세부 지역을 선택하세요' : '지역을 선택하세요'}
        handleBackBtnClick={showCities}
        handleClose={handleClose}
      />
      <SelectorBreadcrumb
        stage={opened ? 1 : 0}
        list={STAGE_LABELS}
        selectedList={opened ? [opened.city] : []}
        handleSelectorClick={(stage) => stage === 0 && showCities()}
      />
      {!locations?.length && !hasFailed && <RowsSkeleton />}
      {hasFailed && (
        <LoadFailure
          text="지역을 불러오지 못했습니다."
          onRetry={() => void dispatch(handleElectricLocationListLoadAction())}
        />
      )}
      <SelectSheetScrollArea>
        <ScrollView ref={scroller}>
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
          <HomeIndicatorSpace />
        </ScrollView>
      </SelectSheetScrollArea>
    </View>
  );
}

const styles = StyleSheet.create({ sheet: { flex: 1 } });
