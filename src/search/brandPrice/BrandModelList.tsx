import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { EventButton } from '@/ui/buttons/EventButton';
import { LoadFailure } from '@/ui/layout/LoadFailure';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { TitledSection } from '@/ui/layout/TitledSection';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { LongList } from '@/ui/lists/LongList';
import { Toast } from '@/ui/overlays/Toast';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { Typography } from '@/ui/text/Typography';

import { ElectricBrandGroup } from './ElectricBrandGroup';
import { getGradeRows } from './GradeList';
import { ModelFilterBar } from './ModelFilterBar';
import {
  DEFAULT_SORT,
  filterAndSort,
  getFilterOptions,
  NOTHING_SELECTED,
  toggleOption,
  type ModelFilterKey,
  type SortName,
} from './modelFilters';
import { ModelRow } from './ModelRow';
import { SortButton } from './SortButton';
import type { VehicleItemInterface } from './types';

type Scrolling = { onFocusScrollPosition: (offset: number) => void };

const UNTOUCHED = { selection: NOTHING_SELECTED, sort: DEFAULT_SORT, isFilterClick: false };

type Props = Scrolling & { isEv: boolean; onRetry: () => void };

export function BrandModelList({ isEv, onFocusScrollPosition, onRetry }: Props) {
  const hasFailed = useAppSelector(({ brandSearch }) => Boolean(brandSearch.brandSearchError));
  useLoadingOverlay(useAppSelector(({ brandSearch }) => brandSearch.isBrandSearchLoading));
  return (
    <TitledSection
      isTitlePaddingOnly
      title="실시간 실거래가"
      marginTop={32}
      marginBottom={40}
      titleMarginBottom={20}
    >
      {isEv ? <ElectricBrands /> : <BrandModels onFocusScrollPosition={onFocusScrollPosition} />}
      {hasFailed && <LoadFailure text="실거래가를 불러오지 못했습니다." onRetry={onRetry} />}
    </TitledSection>
  );
}

function ElectricBrands() {
  const brands = useAppSelector(({ brandSearch }) => brandSearch.brandSearchEvData);
  const region = useAppSelector(({ selectionList }) => selectionList.brandSearchCityData);
  const rows = brands?.flatMap((brand) => [
    <ElectricBrandGroup key={brand.id_carbrand} elctricVehicleData={brand} />,
    ...getGradeRows({
      category: 'EV',
      region,
      brandName: brand.brand,
      isImported: brand.brand_imported === 'Y',
      gradeData: brand.groups,
    }),
  ]);
  return (
    <View style={styles.electric}>
      <LongList key={`${region?.city} ${region?.division}`} rows={rows} />
    </View>
  );
}

/** Filters and sorts what is loaded: none of it asks the server again. */
function BrandModels({ onFocusScrollPosition }: Scrolling) {
  const list = useAppSelector(({ brandSearch }) => brandSearch.brandSearchData);
  const { focusModelYearId } = useRouteParams<'BrandPriceMain'>();
  const [{ selection, sort, isFilterClick }, setChoices] = useState(UNTOUCHED);
  const [hasScrolled, setHasScrolled] = useState(false);
  useMissingModelToast(list);

  const shown = filterAndSort(list, selection, sort);
  const hasNoMatch = list.length > 0 && shown.length === 0;
  const optionsOf = (key: ModelFilterKey) => getFilterOptions(list, key, selection);
  const filters = {
    models: optionsOf('models'),
    saleStatus: optionsOf('saleStatus'),
    bodyStyles: optionsOf('bodyStyles'),
    fuelTypes: optionsOf('fuelTypes'),
  };
  const soughtId = hasScrolled ? NaN : Number(focusModelYearId);

  function setFilter(key: ModelFilterKey, name: string): void {
    setChoices((now) => ({ ...now, selection: toggleOption(now.selection, key, name), isFilterClick: true }));
  }

  function setSort(name: SortName): void {
    logAction('filter_order_click', name);
    setChoices((now) => ({ ...now, sort: name, isFilterClick: true }));
  }

  function reset(): void {
    setChoices(UNTOUCHED);
    logAction('filter_reset_click', '필터 초기화');
  }

  function scrollOnce(offset: number): void {
    setHasScrolled(true);
    onFocusScrollPosition(offset);
  }

  return (
    <>
      <View style={useIsNarrow() ? styles.sortInLine : styles.sort}>
        <SortButton sort={sort} onSort={setSort} />
      </View>
      <ModelFilterBar {...filters} setFilter={setFilter} refresh={reset} />
      <SectionDivider height={1} fillColor={Colors.base.grey250} />
      {hasNoMatch && <NoMatch onReset={reset} />}
      {shown.map((model) => (
        <ModelRow
          key={model.id_carmodel_year}
          vehicleData={model}
          usedFilters={isFilterClick ? filters : undefined}
          onFocusSelectedItem={model.id_carmodel_year === soughtId ? scrollOnce : undefined}
        />
      ))}
    </>
  );
}

/** An old entry of the search history may name a model year that the brand no longer lists. */
function useMissingModelToast(list: readonly VehicleItemInterface[]): void {
  const { focusModelId, focusModelYearId } = useRouteParams<'BrandPriceMain'>();
  useEffect(() => {
    if (list.length === 0 || isEmpty(focusModelId) || isEmpty(focusModelYearId)) return;
    if (list.some((model) => model.id_carmodel_year === Number(focusModelYearId))) return;
    const hasOtherYear = list.some((model) => model.id_carmodel === Number(focusModelId));
    Toast.show(hasOtherYear ? '연식이 업데이트 된 모델입니다.' : '해당 모델은 단종되었습니다.');
  }, [list, focusModelId, focusModelYearId]);
}

function NoMatch({ onReset }: { onReset: () => void }) {
  useEffect(() => {
    logAction('view_filter_empty', '필터 결과 없음');
  }, []);

  return (
    <View style={styles.noRows}>
      <Typography.P14 color={Colors.base.grey600}>조건에 맞는 모델이 없습니다.</Typography.P14>
      <EventButton style={styles.reset} onPress={onReset}>
        <Typography.L13>필터 초기화</Typography.L13>
      </EventButton>
    </View>
  );
}

const styles = StyleSheet.create({
  // Every brand has the same room above it, and the first one that of the section's title.
  electric: { marginTop: -32, marginHorizontal: 20, marginBottom: 32 },
  // At the right end of the section's title.
  sort: { position: 'absolute', top: 0, right: 20 },
  sortInLine: { alignItems: 'flex-end', marginRight: 20, marginBottom: 8 },
  noRows: { paddingVertical: 56, alignItems: 'center', gap: 16 },
  reset: {
    height: 40,
    paddingHorizontal: 20,
    justifyContent: 'center',
    borderRadius: 4,
    borderWidth: 1,
    borderColor: Colors.base.grey350,
  },
});
