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
import { useHeadingWithHelp } from '../help/useHeadingWithHelp';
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

/** Selectors return this list. A new list each time would render the section after every change in the store. */
const EMPTY_LIST: never[] = [];

type Props<ConditionType = Condition> = { filterKey: FilterKey; condition: ConditionType };

/** Returns the stored list of a condition, and functions that change it. */
function useConditionState<Item extends Choice>(filterKey: FilterKey, target: ListTarget) {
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

/** Returns the props for the title of a section, and the dialog that explains the condition. */
function useSectionHeading(filterKey: FilterKey, { target, title }: SliderCondition | ButtonCondition) {
  const helpByTarget: Partial<Record<ListTarget, FilterHelp>> = FILTER_HELP[filterKey];
  return useHeadingWithHelp(title, helpByTarget[target]);
}

/** Replaces a section whose data failed to load. */
const SectionFailure = ({ title, onRetry }: { title: string; onRetry: () => void }) => (
  <View style={{ gap: 16 }}>
    <FilterSectionTitle text={title} />
    <LoadFailureLine text="내용을 불러오지 못했습니다." onRetry={onRetry} />
  </View>
);

/** A section with a slider, such as the price. */
function SliderSection({ filterKey, condition }: Props<SliderCondition>) {
  const dispatch = useAppDispatch();
  const { title, target, unit, boundName, step } = condition;
  const fields = SECTION_DATA[filterKey];
  const { list, setList } = useConditionState<number>(filterKey, target);
  const bounds = useAppSelector(({ conditionSearch }) => conditionSearch[fields.bounds]);
  const error = useAppSelector(({ conditionSearch }) => conditionSearch[fields.boundsError]);
  const priceStops = useAppSelector(({ conditionSearch }) => conditionSearch[fields.priceMarks]);
  const { heading, sheet } = useSectionHeading(filterKey, condition);
  /** The range while the user drags a thumb. It is stored only after the drag, because storing it starts a search. */
  const [draggedRange, setDraggedRange] = useState<NumberRange>();

  const min = bounds[`min_${boundName}`] ?? undefined;
  const max = bounds[`max_${boundName}`] ?? undefined;
  const fullRange = min === undefined || max === undefined ? EMPTY_LIST : [min, max];
  const isPrice = boundName === 'price';
  const storedRange = list.length > 0 ? list : fullRange;
  if (!isEmpty(error)) {
    return <SectionFailure title={title} onRetry={() => dispatch(fields.loadBounds())} />;
  }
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
        optionsArray={isPrice ? priceStops : undefined}
        sliderValueList={draggedRange ?? storedRange}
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

/** A section with buttons, such as the fuel. */
function ButtonSection({ filterKey, condition }: Props<ButtonCondition>) {
  const { list, toggleItem } = useConditionState(filterKey, condition.target);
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

function BrandSection({ filterKey, condition: { title, target } }: Props) {
  const { list, toggleItem } = useConditionState<number>(filterKey, target);
  const dispatch = useAppDispatch();
  const fields = SECTION_DATA[filterKey];
  const brands = useAppSelector(({ car }) => car[fields.brands]);
  const error = useAppSelector(({ car }) => car[fields.brandsError]);
  if (!isEmpty(error)) {
    return <SectionFailure title={title} onRetry={() => dispatch(fields.loadBrands())} />;
  }
  return <BrandGrid title={title} brandList={brands} selectedList={list} handleButtonPress={toggleItem} />;
}

function OptionSection({ filterKey, condition: { target } }: Props) {
  const { list, toggleItem } = useConditionState(filterKey, target);
  return <OptionChecklist selectedList={list} handleOptionPress={(_, name) => toggleItem(name)} />;
}

/**
 * The section of one condition. It reads only its own list from the store, so it does not render if another condition
 * changes.
 */
export const FilterSection = memo(function FilterSection({ filterKey, condition }: Props) {
  switch (condition.kind) {
    case 'slider':
      return <SliderSection filterKey={filterKey} condition={condition} />;
    case 'buttons':
      return <ButtonSection filterKey={filterKey} condition={condition} />;
    case 'brands':
      return <BrandSection filterKey={filterKey} condition={condition} />;
    case 'options':
      return <OptionSection filterKey={filterKey} condition={condition} />;
  }
});
