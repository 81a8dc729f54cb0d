import { memo, useState } from 'react';
import { View } from 'react-native';

import { BrandGrid } from '@/cars/brands/BrandGrid';
import { handleBrandDataLoadAction, handleElectricBrandDataLoadAction } from '@/cars/carSlice';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { getSelectedItemList, isEmpty } from '@/core/utils';
import { LoadFailureLine } from '@/ui/layout/LoadFailure';

import { FilterSectionTitle } from '../../FilterSectionTitle';
import { FilterButtonBlock } from '../blocks/FilterButtonBlock';
import { FilterSliderBlock } from '../blocks/FilterSliderBlock';
import { OptionChecklist } from '../blocks/OptionChecklist';
import { handleSearchValueChangeAction } from '../conditionSearchSlice';
import { FILTER_HELP, type FilterHelp } from '../help/helpTexts';
import { useFilterHelp } from '../help/useFilterHelp';
import { loadNonElectricBoundsAction, loadElectricBoundsAction } from '../searchWorkers';
import type {
  ButtonCondition,
  Choice,
  Condition,
  ConditionValues,
  FilterKey,
  ListTarget,
  NumberRange,
  SliderCondition,
} from '../types';

/** For each filter, the fields of the store with the data of its sections, and the actions that load these data. */
const SECTION_DATA = {
  nonElectricSearchData: {
    bounds: 'nonElectricSliderData',
    boundsError: 'nonElectricSliderErrorData',
    loadBounds: loadNonElectricBoundsAction,
    priceMarks: 'nonElectricPriceOptionsMarks',
    brands: 'brandList',
    brandsError: 'brandErrorData',
    loadBrands: handleBrandDataLoadAction,
  },
  electricSearchData: {
    bounds: 'electricSliderData',
    boundsError: 'electricSliderErrorData',
    loadBounds: loadElectricBoundsAction,
    priceMarks: 'electricPriceOptionsMarks',
    brands: 'electricBrandList',
    brandsError: 'electricBrandErrorData',
    loadBrands: handleElectricBrandDataLoadAction,
  },
} as const;

/**
 * An empty list that is always the same object. If a selector created a new list each time, its component would render
 * after every change in the store.
 */
const EMPTY_LIST: never[] = [];

type Props<ConditionType = Condition> = { filterKey: FilterKey; condition: ConditionType };

/** The value of one condition in the store, with functions that change it. */
function useConditionValue<Item extends Choice>(filterKey: FilterKey, target: ListTarget) {
  const dispatch = useAppDispatch();
  const list = useAppSelector(({ conditionSearch }) => {
    const conditionValues: ConditionValues = conditionSearch[filterKey];
    return (conditionValues[target] ?? EMPTY_LIST) as Item[];
  });
  const setList = (value: Item[]) =>
    dispatch(handleSearchValueChangeAction({ key: filterKey, target, value }));
  const toggleItem = (item: Item) => setList(getSelectedItemList(list, item));
  return { list, setList, toggleItem };
}

/** The section's title, and the sheet that explains the condition. */
function useSectionHeading(filterKey: FilterKey, { target, title }: SliderCondition | ButtonCondition) {
  const helpByTarget: Partial<Record<ListTarget, FilterHelp>> = FILTER_HELP[filterKey];
  return useFilterHelp(title, helpByTarget[target]);
}

/**
 * Replaces a section whose data failed to load. One request loads the bounds of all sliders, so a retry in one section
 * is enough for all.
 */
const SectionFailure = ({ title, onRetry }: { title: string; onRetry: () => void }) => (
  <View style={{ gap: 16 }}>
    <FilterSectionTitle text={title} />
    <LoadFailureLine text="내용을 불러오지 못했습니다." onRetry={onRetry} />
  </View>
);

function Slider({ filterKey, condition }: Props<SliderCondition>) {
  const dispatch = useAppDispatch();
  const { target, unit, boundName, step } = condition;
  const { list, setList } = useConditionValue<number>(filterKey, target);
  const bounds = useAppSelector(({ conditionSearch }) => conditionSearch[SECTION_DATA[filterKey].bounds]);
  const error = useAppSelector(({ conditionSearch }) => conditionSearch[SECTION_DATA[filterKey].boundsError]);
  const marks = useAppSelector(({ conditionSearch }) => conditionSearch[SECTION_DATA[filterKey].priceMarks]);
  const { heading, sheet } = useSectionHeading(filterKey, condition);
  /**
   * The range while the user drags a thumb. It is stored only when the user releases the thumb, and a search is sent
   * then.
   */
  const [draggedRange, setDraggedRange] = useState<NumberRange>();

  const min = bounds[`min_${boundName}`] ?? undefined;
  const max = bounds[`max_${boundName}`] ?? undefined;
  const fullRange = min === undefined || max === undefined ? EMPTY_LIST : [min, max];
  const isPrice = boundName === 'price';
  if (!isEmpty(error))
    return (
      <SectionFailure
        title={condition.title}
        onRetry={() => dispatch(SECTION_DATA[filterKey].loadBounds())}
      />
    );
  return (
    <>
      <FilterSliderBlock
        {...heading}
        subText={unit}
        unitName={unit}
        isCurrency={isPrice}
        target={target}
        min={min}
        max={max}
        step={step}
        optionsArray={isPrice ? marks : undefined}
        sliderValueList={draggedRange ?? (list.length > 0 ? list : fullRange)}
        handleValueChange={setDraggedRange}
        handleValueChangeFinish={(_, range) => {
          setList(range);
          setDraggedRange(undefined);
        }}
      />
      {sheet}
    </>
  );
}

function Buttons({ filterKey, condition }: Props<ButtonCondition>) {
  const { list, toggleItem } = useConditionValue(filterKey, condition.target);
  const { heading, sheet } = useSectionHeading(filterKey, condition);
  return (
    <>
      <FilterButtonBlock
        {...heading}
        subText={condition.unit}
        breakItemNum={condition.perRow}
        target={condition.target}
        list={condition.list}
        selectedList={list}
        handleButtonPress={(_, item) => toggleItem(item)}
      />
      {sheet}
    </>
  );
}

function Brands({ filterKey, condition: { title, target } }: Props) {
  const { list, toggleItem } = useConditionValue<number>(filterKey, target);
  const dispatch = useAppDispatch();
  const brands = useAppSelector(({ car }) => car[SECTION_DATA[filterKey].brands]);
  const error = useAppSelector(({ car }) => car[SECTION_DATA[filterKey].brandsError]);
  if (!isEmpty(error))
    return <SectionFailure title={title} onRetry={() => dispatch(SECTION_DATA[filterKey].loadBrands())} />;
  return <BrandGrid title={title} brandList={brands} selectedList={list} handleButtonPress={toggleItem} />;
}

function Options({ filterKey, condition: { target } }: Props) {
  const { list, toggleItem } = useConditionValue(filterKey, target);
  return <OptionChecklist selectedList={list} handleOptionPress={(_, name) => toggleItem(name)} />;
}

/**
 * The section of one condition. It reads only its own list from the store, so a change in one section does not render
 * the others.
 */
export const FilterSection = memo(function FilterSection({ filterKey, condition }: Props) {
  switch (condition.kind) {
    case 'slider':
      return <Slider filterKey={filterKey} condition={condition} />;
    case 'buttons':
      return <Buttons filterKey={filterKey} condition={condition} />;
    case 'brands':
      return <Brands filterKey={filterKey} condition={condition} />;
    case 'options':
      return <Options filterKey={filterKey} condition={condition} />;
  }
});
