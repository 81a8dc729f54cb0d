import { isPriceKnown } from '@/cars/priceRange';
import { joinTexts, removeYearHead } from '@/core/format';
import { getSelectedItemList } from '@/core/utils';

import type { GradeInterface, GroupsInterface, VehicleItemInterface } from './types';

export const ALL = '전체';

export type FilterOption = { name: string; isSelected: boolean };

/** The filter chips, each with the word that names its events. */
export const NEW_SORTING_ITEM_LIST = [
  { key: 'models', label: '모델', eventWord: 'model' },
  { key: 'saleStatus', label: '출시상태', eventWord: 'status' },
  { key: 'bodyStyles', label: '차종', eventWord: 'bodytype' },
  { key: 'fuelTypes', label: '연료', eventWord: 'fuel' },
] as const;

export type FilterChip = (typeof NEW_SORTING_ITEM_LIST)[number];
export type ModelFilterKey = FilterChip['key'];

export type FilterOptions = Record<ModelFilterKey, FilterOption[]>;

/** The names chosen in each filter. None means all. */
export type Selection = Record<ModelFilterKey, readonly string[]>;

export const NOTHING_SELECTED: Selection = { models: [], saleStatus: [], bodyStyles: [], fuelTypes: [] };

export const isNumber = (value: unknown): value is number => typeof value === 'number';

type Model = VehicleItemInterface;

/** "그랜저 24년식". */
export const getModelLabel = ({ model, year }: { model?: string; year?: number }) =>
  joinTexts(model, year && `${removeYearHead(year)}년식`);

export const countGrades = ({ groups }: { groups?: GroupsInterface[] }) =>
  groups?.reduce((count, { grades }) => count + grades.length, 0) ?? 0;

type Filter = {
  valuesOf: (model: Model) => string[] | undefined;
  /** What a model year with several values keeps of its groups. */
  narrow?: (groups: GroupsInterface[], chosen: readonly string[]) => GroupsInterface[];
};

const keepGrades =
  (valueOf: (grade: GradeInterface) => string): Filter['narrow'] =>
  (groups, chosen) =>
    groups
      .map((group) => ({ ...group, grades: group.grades.filter((grade) => chosen.includes(valueOf(grade))) }))
      .filter(({ grades }) => grades.length > 0);

const FILTERS: Record<ModelFilterKey, Filter> = {
  models: { valuesOf: (model) => [getModelLabel(model)] },
  saleStatus: { valuesOf: (model) => model.state_list, narrow: keepGrades((grade) => grade.state_name) },
  bodyStyles: { valuesOf: (model) => model.body_style_list, narrow: keepGrades((grade) => grade.body_style) },
  fuelTypes: {
    valuesOf: (model) => model.fuel_list,
    narrow: (groups, chosen) => groups.filter((group) => chosen.includes(group.fuel_type)),
  },
};

/** "전체", then every value that the list has for the filter, in the order in which they first occur. */
export function getFilterOptions(
  list: readonly Model[],
  key: ModelFilterKey,
  selection: Selection,
): FilterOption[] {
  const names = new Set(list.flatMap((model) => FILTERS[key].valuesOf(model) ?? []));
  return [
    { name: ALL, isSelected: selection[key].length === 0 },
    ...[...names].map((name) => ({ name, isSelected: selection[key].includes(name) })),
  ];
}

export const toggleOption = (selection: Selection, key: ModelFilterKey, name: string): Selection => ({
  ...selection,
  [key]: name === ALL ? [] : getSelectedItemList(selection[key], name),
});

function applyFilter(list: readonly Model[], { valuesOf, narrow }: Filter, chosen: readonly string[]) {
  if (chosen.length === 0) return list;
  return list.flatMap((model) => {
    const values = valuesOf(model) ?? [];
    if (!values.some((value) => chosen.includes(value))) return [];
    return narrow && values.length > 1 ? { ...model, groups: narrow(model.groups, chosen) } : model;
  });
}

/** A car without a price stands last, whichever price comes first. */
const rankOf = (won: number, direction: 1 | -1) =>
  isPriceKnown(won) ? won * direction : Number.MAX_SAFE_INTEGER;

/** Each order with the number by which it sorts, the smallest first. */
const ORDERS = {
  '최신 연식순': (model: Model) => -(model.year ?? 0),
  '등급 많은순': (model: Model) => -countGrades(model),
  '낮은 가격순': (model: Model) => rankOf(model.min_price, 1),
  '높은 가격순': (model: Model) => rankOf(model.max_price, -1),
};

export type SortName = keyof typeof ORDERS;
export const SORT_NAMES = Object.keys(ORDERS) as SortName[];
export const DEFAULT_SORT: SortName = '최신 연식순';

/** The model years that pass every filter, cut down to their fitting grades. */
export function filterAndSort(list: readonly Model[], selection: Selection, sort: SortName): Model[] {
  const filtered = NEW_SORTING_ITEM_LIST.reduce(
    (rest, { key }) => applyFilter(rest, FILTERS[key], selection[key]),
    list,
  );
  return [...filtered].sort((one, other) => ORDERS[sort](one) - ORDERS[sort](other));
}
