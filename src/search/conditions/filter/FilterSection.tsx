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

const SOURCES = {
  nonElectricSearchData: {
    bounds: 'nonElectricSliderData',
    boundsFailure: 'nonElectricSliderErrorData',
    loadBounds: loadNonElectricBoundsAction,
    marks: 'nonElectricPriceOptionsMarks',
    brands: 'brandList',
    brandsFailure: 'brandErrorData',
    loadBrands: handleBrandDataLoadAction,
  },
  electricSearchData: {
    bounds: 'electricSliderData',
    boundsFailure: 'electricSliderErrorData',
    loadBounds: loadElectricBoundsAction,
    marks: 'electricPriceOptionsMarks',
    brands: 'electricBrandList',
    brandsFailure: 'electricBrandErrorData',
    loadBrands: handleElectricBrandDataLoadAction,
  },
} as const;

const NONE: never[] = [];

type Props<Kind = Condition> = { filterKey: FilterKey; condition: Kind };

/** One list of a filter, with the two ways to write it. */
function useStoredList<Item extends Choice>(key: FilterKey, target: ListTarget) {
  const dispatch = useAppDispatch();
  const list = useAppSelector(({ conditionSearch }) => {
    const conditions: ConditionValues = conditionSearch[key];
    return (conditions[target] ?? NONE) as Item[];
  });
  const write = (value: Item[]) => dispatch(handleSearchValueChangeAction({ key, target, value }));
  return { list, write, toggle: (item: Item) => write(getSelectedItemList(list, item)) };
}

function useHeading(key: FilterKey, { target, title }: SliderCondition | ButtonCondition) {
  const helps: Partial<Record<ListTarget, FilterHelp>> = FILTER_HELP[key];
  return useFilterHelp(title, helps[target]);
}

/** All sliders have their bounds from one reply, so one press brings all of them back. */
const SectionFailure = ({ title, onRetry }: { title: string; onRetry: () => void }) => (
  <View style={{ gap: 16 }}>
    <FilterSectionTitle text={title} />
    <LoadFailureLine text="내용을 불러오지 못했습니다." onRetry={onRetry} />
  </View>
);

function Slider({ filterKey, condition }: Props<SliderCondition>) {
  const dispatch = useAppDispatch();
  const { target, unit, boundName, step } = condition;
  const { list, write } = useStoredList<number>(filterKey, target);
  const bounds = useAppSelector(({ conditionSearch }) => conditionSearch[SOURCES[filterKey].bounds]);
  const failure = useAppSelector(({ conditionSearch }) => conditionSearch[SOURCES[filterKey].boundsFailure]);
  const marks = useAppSelector(({ conditionSearch }) => conditionSearch[SOURCES[filterKey].marks]);
  const { heading, sheet } = useHeading(filterKey, condition);
  /** The range under the finger. It reaches the store, and so the server, only on release. */
  const [dragged, setDragged] = useState<NumberRange>();

  const min = bounds[`min_${boundName}`] ?? undefined;
  const max = bounds[`max_${boundName}`] ?? undefined;
  const whole = min === undefined || max === undefined ? NONE : [min, max];
  const isPrice = boundName === 'price';
  if (!isEmpty(failure))
    return (
      <SectionFailure title={condition.title} onRetry={() => dispatch(SOURCES[filterKey].loadBounds())} />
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
        sliderValueList={dragged ?? (list.length > 0 ? list : whole)}
        handleValueChange={setDragged}
        handleValueChangeFinish={(_, range) => {
          write(range);
          setDragged(undefined);
        }}
      />
      {sheet}
    </>
  );
}

function Buttons({ filterKey, condition }: Props<ButtonCondition>) {
  const { list, toggle } = useStoredList(filterKey, condition.target);
  const { heading, sheet } = useHeading(filterKey, condition);
  return (
    <>
      <FilterButtonBlock
        {...heading}
        subText={condition.unit}
        breakItemNum={condition.perRow}
        target={condition.target}
        list={condition.list}
        selectedList={list}
        handleButtonPress={(_, item) => toggle(item)}
      />
      {sheet}
    </>
  );
}

function Brands({ filterKey, condition: { title, target } }: Props) {
  const { list, toggle } = useStoredList<number>(filterKey, target);
  const dispatch = useAppDispatch();
  const brands = useAppSelector(({ car }) => car[SOURCES[filterKey].brands]);
  const failure = useAppSelector(({ car }) => car[SOURCES[filterKey].brandsFailure]);
  if (!isEmpty(failure))
    return <SectionFailure title={title} onRetry={() => dispatch(SOURCES[filterKey].loadBrands())} />;
  return <BrandGrid title={title} brandList={brands} selectedList={list} handleButtonPress={toggle} />;
}

function Options({ filterKey, condition: { target } }: Props) {
  const { list, toggle } = useStoredList(filterKey, target);
  return <OptionChecklist selectedList={list} handleOptionPress={(_, name) => toggle(name)} />;
}

/** A block joined to its own list in the store, so that a change or a drag renders no other. */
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
