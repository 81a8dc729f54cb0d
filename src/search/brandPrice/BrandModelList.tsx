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
import { renderGradeRows } from './GradeList';
import { ModelFilterBar } from './ModelFilterBar';
import {
  DEFAULT_SORT,
  filterAndSortModels,
  getFilterOptions,
  NOTHING_SELECTED,
  toggleOption,
  type ModelFilterKey,
  type SortName,
} from './modelFilters';
import { ModelRow } from './ModelRow';
import { SortButton } from './SortButton';
import type { VehicleItemInterface } from './types';

type ScrollProps = {
  /** Scrolls to the model for which the user has opened the page. */
  onFocusScrollPosition: (offset: number) => void;
};

/** `isFilterClick` becomes true when the user changes a filter or the sort order. */
const INITIAL_FILTERS = { selection: NOTHING_SELECTED, sort: DEFAULT_SORT, isFilterClick: false };

type Props = ScrollProps & { isEv: boolean; onRetry: () => void };

/** The price list of one brand or, with `isEv`, of all electric cars. */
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
      {isEv ? <ElectricPriceList /> : <SingleBrandPriceList onFocusScrollPosition={onFocusScrollPosition} />}
      {hasFailed && <LoadFailure text="실거래가를 불러오지 못했습니다." onRetry={onRetry} />}
    </TitledSection>
  );
}

/** The electric cars of all brands. Each brand has a header, and below it the rows of its grades. */
function ElectricPriceList() {
  const brands = useAppSelector(({ brandSearch }) => brandSearch.brandSearchEvData);
  const region = useAppSelector(({ selectionList }) => selectionList.brandSearchCityData);
  const rows = brands?.flatMap((brand) => [
    <ElectricBrandGroup key={brand.id_carbrand} elctricVehicleData={brand} />,
    ...renderGradeRows({
      category: 'EV',
      region,
      brandName: brand.brand,
      isImported: brand.brand_imported === 'Y',
      gradeData: brand.groups,
    }),
  ]);
  const regionKey = `${region?.city} ${region?.division}`;
  return (
    <View style={styles.electric}>
      {/* For another region, the new key makes the list start again with its first rows. */}
      <LongList key={regionKey} rows={rows} />
    </View>
  );
}

/** The models of one brand. The app filters and sorts them itself, without another request. */
function SingleBrandPriceList({ onFocusScrollPosition }: ScrollProps) {
  const allModels = useAppSelector(({ brandSearch }) => brandSearch.brandSearchData);
  const { focusModelYearId } = useRouteParams<'BrandPriceMain'>();
  const [{ selection, sort, isFilterClick }, setFilterState] = useState(INITIAL_FILTERS);
  const [hasScrolled, setHasScrolled] = useState(false);
  useToastIfRequestedModelIsMissing(allModels);

  const shownModels = filterAndSortModels(allModels, selection, sort);
  const hasNoMatch = allModels.length > 0 && shownModels.length === 0;
  const getOptions = (key: ModelFilterKey) => getFilterOptions(allModels, key, selection);
  const filterOptions = {
    models: getOptions('models'),
    saleStatus: getOptions('saleStatus'),
    bodyStyles: getOptions('bodyStyles'),
    fuelTypes: getOptions('fuelTypes'),
  };
  // The page scrolls to this model year only once. After that, the target is NaN, so that it matches no model year.
  const scrollTargetId = hasScrolled ? NaN : Number(focusModelYearId);

  function setFilter(key: ModelFilterKey, optionName: string): void {
    setFilterState((current) => ({
      ...current,
      selection: toggleOption(current.selection, key, optionName),
      isFilterClick: true,
    }));
  }

  function setSort(name: SortName): void {
    logAction('filter_order_click', name);
    setFilterState((current) => ({ ...current, sort: name, isFilterClick: true }));
  }

  function resetFilters(): void {
    setFilterState(INITIAL_FILTERS);
    logAction('filter_reset_click', '필터 초기화');
  }

  function scrollToTarget(offset: number): void {
    setHasScrolled(true);
    onFocusScrollPosition(offset);
  }

  return (
    <>
      <View style={useIsNarrow() ? styles.sortInLine : styles.sort}>
        <SortButton sort={sort} onSort={setSort} />
      </View>
      <ModelFilterBar {...filterOptions} setFilter={setFilter} refresh={resetFilters} />
      <SectionDivider height={1} fillColor={Colors.base.grey250} />
      {hasNoMatch && <NoMatchingModels onReset={resetFilters} />}
      {shownModels.map((model) => (
        <ModelRow
          key={model.id_carmodel_year}
          vehicleData={model}
          usedFilters={isFilterClick ? filterOptions : undefined}
          onFocusSelectedItem={model.id_carmodel_year === scrollTargetId ? scrollToTarget : undefined}
        />
      ))}
    </>
  );
}

/**
 * Shows a toast if the list lacks the model year for which the user has opened the page. For example, an old entry of
 * the search history can lead to a model year that is no longer sold.
 */
function useToastIfRequestedModelIsMissing(models: readonly VehicleItemInterface[]): void {
  const { focusModelId, focusModelYearId } = useRouteParams<'BrandPriceMain'>();
  useEffect(() => {
    if (models.length === 0 || isEmpty(focusModelId) || isEmpty(focusModelYearId)) return;
    const isListed = models.some((model) => model.id_carmodel_year === Number(focusModelYearId));
    if (isListed) return;
    const hasOtherYear = models.some((model) => model.id_carmodel === Number(focusModelId));
    Toast.show(hasOtherYear ? '연식이 업데이트 된 모델입니다.' : '해당 모델은 단종되었습니다.');
  }, [models, focusModelId, focusModelYearId]);
}

/** Shown instead of the models if the filters exclude all of them. */
function NoMatchingModels({ onReset }: { onReset: () => void }) {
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
  // Each brand has a top margin of 32. The negative margin removes it for the first brand.
  electric: { marginTop: -32, marginHorizontal: 20, marginBottom: 32 },
  // Places the button at the right end of the section's title.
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
