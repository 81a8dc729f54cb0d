import { memo, useState } from 'react';

import { BrandGrid } from '@/cars/brands/BrandGrid';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { getSelectedItemList } from '@/core/utils';

import { FilterButtonBlock } from '../blocks/FilterButtonBlock';
import { FilterSliderBlock } from '../blocks/FilterSliderBlock';
import { OptionChecklist } from '../blocks/OptionChecklist';
import { handleSearchValueChangeAction } from '../conditionSearchSlice';
import { useFilterHelp } from '../help/useFilterHelp';
import type { Choice, Conditions, FilterKey, ListTarget, Range } from '../types';
import type { ButtonSection, Section, SliderSection } from './sections';

const SOURCES = {
  nonElectricSearchData: {
    bounds: 'nonElectricSliderData',
    marks: 'nonElectricPriceOptionsMarks',
    brands: 'brandList',
  },
  electricSearchData: {
    bounds: 'electricSliderData',
    marks: 'electricPriceOptionsMarks',
    brands: 'electricBrandList',
  },
} as const;

const NONE: never[] = [];

type Props<Kind = Section> = { filterKey: FilterKey; section: Kind };

/** One list of a filter, with the two ways to write it. */
function useStoredList<Item extends Choice>(key: FilterKey, target: ListTarget) {
  const dispatch = useAppDispatch();
  const list = useAppSelector(({ conditionSearch }) => {
    const conditions: Conditions = conditionSearch[key];
    return (conditions[target] ?? NONE) as Item[];
  });
  const write = (value: Item[]) => dispatch(handleSearchValueChangeAction({ key, target, value }));
  return { list, write, toggle: (item: Item) => write(getSelectedItemList(list, item)) };
}

function Slider({ filterKey, section: { target, help, unit, figure, step } }: Props<SliderSection>) {
  const { list, write } = useStoredList<number>(filterKey, target);
  const bounds = useAppSelector(({ conditionSearch }) => conditionSearch[SOURCES[filterKey].bounds]);
  const marks = useAppSelector(({ conditionSearch }) => conditionSearch[SOURCES[filterKey].marks]);
  const { question, sheet } = useFilterHelp(help);
  /** The range under the finger. It reaches the store, and so the server, only on release. */
  const [dragged, setDragged] = useState<Range>();

  const min = bounds[`min_${figure}`] ?? undefined;
  const max = bounds[`max_${figure}`] ?? undefined;
  const whole = min === undefined || max === undefined ? NONE : [min, max];
  const isPrice = figure === 'price';
  return (
    <>
      <FilterSliderBlock
        {...question}
        text={help.title}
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

function Buttons({ filterKey, section }: Props<ButtonSection>) {
  const { list, toggle } = useStoredList(filterKey, section.target);
  const { question, sheet } = useFilterHelp(section.help);
  return (
    <>
      <FilterButtonBlock
        {...question}
        text={section.title}
        subText={section.unit}
        breakItemNum={section.perRow}
        target={section.target}
        list={section.list}
        selectedList={list}
        handleButtonPress={(_, item) => toggle(item)}
      />
      {sheet}
    </>
  );
}

function Brands({ filterKey }: { filterKey: FilterKey }) {
  const { list, toggle } = useStoredList<number>(filterKey, 'brandIdList');
  const brands = useAppSelector(({ car }) => car[SOURCES[filterKey].brands]);
  return <BrandGrid title="제조사" brandList={brands} selectedList={list} handleButtonPress={toggle} />;
}

function Options({ filterKey }: { filterKey: FilterKey }) {
  const { list, toggle } = useStoredList(filterKey, 'optionList');
  return <OptionChecklist selectedList={list} handleOptionPress={(_, name) => toggle(name)} />;
}

/** A block joined to its own list in the store, so that a change or a drag renders no other. */
export const FilterSection = memo(function FilterSection({ filterKey, section }: Props) {
  switch (section.kind) {
    case 'slider':
      return <Slider filterKey={filterKey} section={section} />;
    case 'buttons':
      return <Buttons filterKey={filterKey} section={section} />;
    case 'brands':
      return <Brands filterKey={filterKey} />;
    case 'options':
      return <Options filterKey={filterKey} />;
  }
});
