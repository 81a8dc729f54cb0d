import { useEffect, useEffectEvent } from 'react';

import { handleBrandDataLoadAction } from '@/cars/carSlice';
import type { CarBrand } from '@/cars/types';
import { convertNumToKrw } from '@/core/format';
import type { SearchResultParams } from '@/core/navigation/routeParams';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { CHOICES, ELECTRIC_RANGES, LIST_TARGET, NON_ELECTRIC_RANGES, type RangeField } from '../fields';
import type { Choice, ChoiceTarget, ListTarget } from '../types';
import { useElectricConditions, useNonElectricConditions } from '../useConditions';
import { readLinkLists } from './linkFilter';

export type FilterTagItem = {
  name: string;
  target: ListTarget;
  /** The chosen item as it is stored. A range has none. */
  targetItem?: Choice;
  type: 'slider' | 'button';
};

export type Lists = Partial<Record<ListTarget, readonly Choice[]>>;

function nameChoice(target: ChoiceTarget, item: Choice, brands: readonly CarBrand[]): string | undefined {
  if (target === 'brandIdList') return brands.find(({ id_carbrand }) => id_carbrand === Number(item))?.brand;
  return target === LIST_TARGET.CAPACITY_LIST ? `${item}명` : String(item);
}

function useTags(ranges: readonly RangeField[], lists: Lists): FilterTagItem[] {
  const dispatch = useAppDispatch();
  const brands = useAppSelector(({ car }) => car.brandList) ?? [];
  const loadMissingBrands = useEffectEvent(() => {
    if (brands.length === 0) dispatch(handleBrandDataLoadAction());
  });
  useEffect(() => loadMissingBrands(), []);

  const rangeTags = ranges.flatMap(({ target, unit }): FilterTagItem[] => {
    const ends = (lists[target] ?? []).map(
      (end) => `${target === LIST_TARGET.PRICE_VALUE_LIST ? convertNumToKrw(end) : end}${unit}`,
    );
    return ends.length > 0 ? [{ name: ends.join(' ~ '), target, type: 'slider' }] : [];
  });
  const choiceTags = CHOICES.flatMap(({ target }) =>
    [...new Set(lists[target])].flatMap((targetItem): FilterTagItem[] => {
      const name = nameChoice(target, targetItem, brands);
      return name ? [{ name, target, targetItem, type: 'button' }] : [];
    }),
  );
  return [...rangeTags, ...choiceTags];
}

/** The tags of the stored filter; after a push, those of the filter that it carries. */
export function useFilterTags(params: SearchResultParams): FilterTagItem[] {
  const conditions = useNonElectricConditions();
  return useTags(NON_ELECTRIC_RANGES, params.from === 'push' ? readLinkLists(params) : conditions);
}

export const useElectricFilterTags = () => useTags(ELECTRIC_RANGES, useElectricConditions());
