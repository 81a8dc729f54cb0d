import { useEffect, useEffectEvent } from 'react';

import { handleBrandDataLoadAction } from '@/cars/carSlice';
import { convertNumToKrw } from '@/core/format';
import type { SearchResultParams } from '@/core/navigation/routeParams';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { handleSearchValueChangeAction } from '../conditionSearchSlice';
import { getChoiceConditions, getSliderConditions } from '../getConditions';
import type { Choice, Condition, ConditionValues, FilterKey, ListTarget, SliderCondition } from '../types';
import { useElectricConditions, useNonElectricConditions } from '../useConditions';
import { isFromPush, readLinkConditions } from './linkFilter';

export type FilterTagItem = {
  name: string;
  target: ListTarget;
  /** The chosen item as it is stored. A range has none. */
  targetItem?: Choice;
  type: 'slider' | 'button';
};

/** The sliders in the order of their tags. */
const sortByTagOrder = (sliders: SliderCondition[]) =>
  sliders.flatMap((slider) =>
    slider.showTagBefore
      ? []
      : [...sliders.filter(({ showTagBefore }) => showTagBefore === slider.target), slider],
  );

/** The tags of the ranges, then those of the chosen items. */
function useTags(key: FilterKey, lists: ConditionValues): FilterTagItem[] {
  const dispatch = useAppDispatch();
  const brands = useAppSelector(({ car }) => car.brandList) ?? [];
  const loadMissingBrands = useEffectEvent(() => {
    if (brands.length === 0) dispatch(handleBrandDataLoadAction());
  });
  useEffect(() => loadMissingBrands(), []);

  function nameChoice(condition: Condition, item: Choice): string | undefined {
    if (condition.kind === 'brands') {
      return brands.find(({ id_carbrand }) => id_carbrand === Number(item))?.brand;
    }
    return `${item}${(condition.kind === 'buttons' && condition.unit) || ''}`;
  }

  const rangeTags = sortByTagOrder(getSliderConditions(key)).flatMap(
    ({ target, boundName, unit, tagUnit = unit }): FilterTagItem[] => {
      const ends = (lists[target] ?? []).map(
        (end) => `${boundName === 'price' ? convertNumToKrw(end) : end}${tagUnit}`,
      );
      return ends.length > 0 ? [{ name: ends.join(' ~ '), target, type: 'slider' }] : [];
    },
  );
  const choiceTags = getChoiceConditions(key).flatMap((condition) =>
    [...new Set(lists[condition.target])].flatMap((targetItem): FilterTagItem[] => {
      const name = nameChoice(condition, targetItem);
      return name ? [{ name, target: condition.target, targetItem, type: 'button' }] : [];
    }),
  );
  return [...rangeTags, ...choiceTags];
}

/** The tags of the stored filter; after a push, those of the filter that it carries. */
export function useFilterTags(params: SearchResultParams): FilterTagItem[] {
  const conditions = useNonElectricConditions();
  return useTags('nonElectricSearchData', isFromPush(params) ? readLinkConditions(params) : conditions);
}

export const useElectricFilterTags = () => useTags('electricSearchData', useElectricConditions());

/** Takes the condition of a closed tag out of the stored filter. */
export function useRemoveCondition(key: FilterKey): (tag: FilterTagItem) => void {
  const dispatch = useAppDispatch();
  const conditions: ConditionValues = useAppSelector((state) => state.conditionSearch[key]);
  return ({ type, target, targetItem }) => {
    const list = type === 'slider' ? [] : (conditions[target] ?? []);
    const value = list.filter((item) => item !== targetItem);
    dispatch(handleSearchValueChangeAction({ key, target, value }));
  };
}
