import { useEffect, useEffectEvent } from 'react';

import { handleBrandDataLoadAction } from '@/cars/carSlice';
import { convertNumToKrw } from '@/core/format';
import type { SearchResultParams } from '@/core/navigation/routeParams';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { handleSearchValueChangeAction } from '../conditionSearchSlice';
import { getChoiceConditions, getSliderConditions } from '../getConditions';
import type { Choice, Condition, ConditionValues, FilterKey, ListTarget, SliderCondition } from '../types';
import { useElectricConditionValues, useNonElectricConditionValues } from '../useConditions';
import { isFromPush, readLinkConditionsForTags } from './linkFilter';

/** A tag above the results. It shows one range or one chosen item of the filter, and has a button that removes it. */
export type FilterTagItem = {
  name: string;
  target: ListTarget;
  /** The chosen item as it is stored. Undefined for a range. */
  targetItem?: Choice;
  type: 'slider' | 'button';
};

/**
 * Sorts the sliders in the order of their tags. It is the order of the form, except for sliders with `showTagBefore`.
 */
function sortByTagOrder(sliders: SliderCondition[]): SliderCondition[] {
  const slidersInFormOrder = sliders.filter(({ showTagBefore }) => !showTagBefore);
  return slidersInFormOrder.flatMap((slider) => [
    ...sliders.filter(({ showTagBefore }) => showTagBefore === slider.target),
    slider,
  ]);
}

/** Returns a range as text, such as "1000cc ~ 2000cc". */
const formatRange = ({ boundName, unit, tagUnit = unit }: SliderCondition, range: readonly Choice[]) =>
  range.map((end) => `${boundName === 'price' ? convertNumToKrw(end) : end}${tagUnit}`).join(' ~ ');

/**
 * Creates the tags for the given values of a filter: one for each range, then one for each chosen item. Brands are
 * stored as IDs, so the list of brands is loaded for their names.
 */
function useTagsOfConditions(filterKey: FilterKey, values: ConditionValues): FilterTagItem[] {
  const dispatch = useAppDispatch();
  const brands = useAppSelector(({ car }) => car.brandList) ?? [];
  const loadMissingBrands = useEffectEvent(() => {
    if (brands.length === 0) dispatch(handleBrandDataLoadAction());
  });
  useEffect(() => loadMissingBrands(), []);

  /** Returns the text for the tag of an item. Undefined for a brand while the list of brands is loading. */
  function getTagText(condition: Condition, item: Choice): string | undefined {
    if (condition.kind === 'brands') {
      return brands.find(({ id_carbrand }) => id_carbrand === Number(item))?.brand;
    }
    const unit = (condition.kind === 'buttons' && condition.unit) || '';
    return `${item}${unit}`;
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

/** The tags of the stored filter. If a push message has opened the results, the tags of the filter in its link. */
export function useFilterTags(params: SearchResultParams): FilterTagItem[] {
  const conditionValues = useNonElectricConditionValues();
  return useTagsOfConditions(
    'nonElectricSearchData',
    isFromPush(params) ? readLinkConditionsForTags(params) : conditionValues,
  );
}

export const useElectricFilterTags = () =>
  useTagsOfConditions('electricSearchData', useElectricConditionValues());

/** Returns a function that removes the range or the item of a tag from the stored filter. */
export function useRemoveCondition(filterKey: FilterKey): (tag: FilterTagItem) => void {
  const dispatch = useAppDispatch();
  const conditionValues: ConditionValues = useAppSelector((state) => state.conditionSearch[filterKey]);
  return ({ type, target, targetItem }) => {
    const list = type === 'slider' ? [] : (conditionValues[target] ?? []);
    const value = list.filter((item) => item !== targetItem);
    dispatch(handleSearchValueChangeAction({ key: filterKey, target, value }));
  };
}
