import { useEffect, useEffectEvent } from 'react';

import { handleBrandDataLoadAction } from '@/cars/carSlice';
import { convertNumToKrw } from '@/core/format';
import type { SearchResultParams } from '@/core/navigation/routeParams';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { handleSearchValueChangeAction } from '../conditionSearchSlice';
import { getChoiceConditions, getSliderConditions } from '../getConditions';
import type { Choice, Condition, ConditionValues, FilterKey, ListTarget, SliderCondition } from '../types';
import { useElectricConditionValues, useNonElectricConditionValues } from '../useConditions';
import { isFromPush, getTagValuesFromLink } from './linkFilter';

/** A tag above the results. It shows one condition of the filter, and has a button that removes it. */
export type FilterTagItem = {
  name: string;
  target: ListTarget;
  /** The chosen item as it is stored. Undefined for a range. */
  targetItem?: Choice;
  type: 'slider' | 'button';
};

/**
 * Returns the sliders in the order of their tags. This is the order of the form, except that `showTagBefore` moves a
 * slider before another one.
 */
function sortByTagOrder(sliders: SliderCondition[]): SliderCondition[] {
  const slidersInFormOrder = sliders.filter(({ showTagBefore }) => !showTagBefore);
  return slidersInFormOrder.flatMap((slider) => {
    const movedSliders = sliders.filter(({ showTagBefore }) => showTagBefore === slider.target);
    return [...movedSliders, slider];
  });
}

/** Returns a range as text, such as "1000cc ~ 2000cc". */
const formatRange = ({ boundName, unit, tagUnit = unit }: SliderCondition, range: readonly Choice[]) =>
  range.map((end) => `${boundName === 'price' ? convertNumToKrw(end) : end}${tagUnit}`).join(' ~ ');

/** Creates the tags for the values of a filter: one for each range, and one for each chosen item. */
function useTagsOfConditions(filterKey: FilterKey, values: ConditionValues): FilterTagItem[] {
  const dispatch = useAppDispatch();
  // A filter stores the IDs of the brands. Their names are in this list.
  const brands = useAppSelector(({ car }) => car.brandList) ?? [];
  const loadMissingBrands = useEffectEvent(() => {
    if (brands.length === 0) dispatch(handleBrandDataLoadAction());
  });
  useEffect(() => loadMissingBrands(), []);

  /** Returns the text of a tag. Undefined for a brand while the list of brands is loading. */
  function getTagText(condition: Condition, item: Choice): string | undefined {
    if (condition.kind === 'brands') {
      return brands.find(({ id_carbrand }) => id_carbrand === Number(item))?.brand;
    }
    const unit = condition.kind === 'buttons' ? condition.unit : undefined;
    return `${item}${unit ?? ''}`;
  }

  const rangeTags = sortByTagOrder(getSliderConditions(filterKey)).flatMap((slider): FilterTagItem[] => {
    const range = values[slider.target] ?? [];
    if (range.length === 0) return [];
    return [{ name: formatRange(slider, range), target: slider.target, type: 'slider' }];
  });
  const itemTags = getChoiceConditions(filterKey).flatMap((condition) => {
    const uniqueItems = [...new Set(values[condition.target])];
    return uniqueItems.flatMap((item): FilterTagItem[] => {
      const name = getTagText(condition, item);
      return name ? [{ name, target: condition.target, targetItem: item, type: 'button' }] : [];
    });
  });
  return [...rangeTags, ...itemTags];
}

/**
 * Returns the tags above the results. If a push message has opened the results, the filter is in the link of the
 * message. In all other cases, it is in the store.
 */
export function useFilterTags(params: SearchResultParams): FilterTagItem[] {
  const conditionValues = useNonElectricConditionValues();
  return useTagsOfConditions(
    'nonElectricSearchData',
    isFromPush(params) ? getTagValuesFromLink(params) : conditionValues,
  );
}

export const useElectricFilterTags = () =>
  useTagsOfConditions('electricSearchData', useElectricConditionValues());

/** Returns a function that removes the condition of a tag from the stored filter. */
export function useRemoveCondition(filterKey: FilterKey): (tag: FilterTagItem) => void {
  const dispatch = useAppDispatch();
  const conditionValues: ConditionValues = useAppSelector((state) => state.conditionSearch[filterKey]);
  return ({ type, target, targetItem }) => {
    const list = conditionValues[target] ?? [];
    const value = type === 'slider' ? [] : list.filter((item) => item !== targetItem);
    dispatch(handleSearchValueChangeAction({ key: filterKey, target, value }));
  };
}
