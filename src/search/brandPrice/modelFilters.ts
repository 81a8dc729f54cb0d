import { isPriceKnown } from '@/cars/priceRange';
import { joinTexts, removeYearHead } from '@/core/format';
import { getSelectedItemList } from '@/core/utils';

import type { GradeInterface, GroupsInterface, VehicleItemInterface } from './types';

export const ALL = '전체';

export type FilterOption = { name: string; isSelected: boolean };

/**
 * The filters for the models of a brand, in the order of their buttons. `analyticsKey` is the name of the filter in
 * analytics events.
 */
export const NEW_SORTING_ITEM_LIST = [
  { key: 'models', label: '모델', analyticsKey: 'model' },
  { key: 'saleStatus', label: '출시상태', analyticsKey: 'status' },
  { key: 'bodyStyles', label: '차종', analyticsKey: 'bodytype' },
  { key: 'fuelTypes', label: '연료', analyticsKey: 'fuel' },
] as const;

export type FilterChip = (typeof NEW_SORTING_ITEM_LIST)[number];
export type ModelFilterKey = FilterChip['key'];

export type FilterOptions = Record<ModelFilterKey, FilterOption[]>;

/** The names of the selected options, for each filter. An empty list means that the filter is off. */
export type SelectedOptions = Record<ModelFilterKey, readonly string[]>;

export const NOTHING_SELECTED: SelectedOptions = {
  models: [],
  saleStatus: [],
  bodyStyles: [],
  fuelTypes: [],
};

export const isNumber = (value: unknown): value is number => typeof value === 'number';

type Model = VehicleItemInterface;

/** Returns the model and the last two digits of the year, such as "그랜저 24년식". */
export const getModelLabel = ({ model, year }: { model?: string; year?: number }) =>
  joinTexts(model, year && `${removeYearHead(year)}년식`);

export const countGrades = ({ groups }: { groups?: GroupsInterface[] }) =>
  groups?.reduce((count, { grades }) => count + grades.length, 0) ?? 0;

type Filter = {
  /**
   * Returns the options to which the model year belongs. These can be several, for example if its grades have different
   * fuels.
   */
  getOptionNames: (model: Model) => string[] | undefined;
  /** Removes the grades of a model year that belong to none of the selected options. */
  filterGroups?: (groups: GroupsInterface[], selectedNames: readonly string[]) => GroupsInterface[];
};

/** Creates the function `filterGroups` for a filter. `getOptionName` returns the option to which a grade belongs. */
function createGradeFilter(getOptionName: (grade: GradeInterface) => string): Filter['filterGroups'] {
  return (groups, selectedNames) => {
    const isSelected = (grade: GradeInterface) => selectedNames.includes(getOptionName(grade));
    const filteredGroups = groups.map((group) => ({ ...group, grades: group.grades.filter(isSelected) }));
    return filteredGroups.filter(({ grades }) => grades.length > 0);
  };
}

const FILTERS: Record<ModelFilterKey, Filter> = {
  models: { getOptionNames: (model) => [getModelLabel(model)] },
  saleStatus: {
    getOptionNames: (model) => model.state_list,
    filterGroups: createGradeFilter((grade) => grade.state_name),
  },
  bodyStyles: {
    getOptionNames: (model) => model.body_style_list,
    filterGroups: createGradeFilter((grade) => grade.body_style),
  },
  fuelTypes: {
    getOptionNames: (model) => model.fuel_list,
    filterGroups: (groups, selectedNames) =>
      groups.filter((group) => selectedNames.includes(group.fuel_type)),
  },
};

/** Returns the options of a filter: first "전체" (all), then every value that occurs in the list. */
export function getFilterOptions(
  models: readonly Model[],
  key: ModelFilterKey,
  selection: SelectedOptions,
): FilterOption[] {
  const names = new Set(models.flatMap((model) => FILTERS[key].getOptionNames(model) ?? []).filter(Boolean));
  return [
    { name: ALL, isSelected: selection[key].length === 0 },
    ...[...names].map((name) => ({ name, isSelected: selection[key].includes(name) })),
  ];
}

/** Selects an option of a filter, or deselects it if it is selected. "전체" (all) deselects all options. */
export const toggleOption = (
  selection: SelectedOptions,
  key: ModelFilterKey,
  name: string,
): SelectedOptions => ({
  ...selection,
  [key]: name === ALL ? [] : getSelectedItemList(selection[key], name),
});

/**
 * Applies one filter. For example, if the user has selected the fuel "디젤" (diesel), this removes all models without a
 * diesel grade. From the other models, it removes the grades with another fuel.
 */
function filterModelsByOptions(
  models: readonly Model[],
  { getOptionNames, filterGroups }: Filter,
  selectedNames: readonly string[],
) {
  const isFilterOff = selectedNames.length === 0;
  if (isFilterOff) return models;
  return models.flatMap((model) => {
    const optionNames = getOptionNames(model) ?? [];
    const isMatch = optionNames.some((name) => selectedNames.includes(name));
    if (!isMatch) return []; // `flatMap` leaves this model out.
    // For example, all grades match if all of them have the same fuel.
    const doAllGradesMatch = !filterGroups || optionNames.length <= 1;
    return doAllGradesMatch ? model : { ...model, groups: filterGroups(model.groups, selectedNames) };
  });
}

/**
 * Returns the number by which a car is sorted. The direction 1 puts the cheapest car first, and -1 the most expensive
 * one. A car without a price always comes last.
 */
const getPriceSortKey = (won: number, direction: 1 | -1) =>
  isPriceKnown(won) ? won * direction : Number.MAX_SAFE_INTEGER;

/** For each sort order, the number by which a model is sorted. The smallest number comes first. */
const SORT_KEYS = {
  '최신 연식순': (model: Model) => -(model.year ?? 0),
  '등급 많은순': (model: Model) => -countGrades(model),
  '낮은 가격순': (model: Model) => getPriceSortKey(model.min_price, 1),
  '높은 가격순': (model: Model) => getPriceSortKey(model.max_price, -1),
};

export type SortName = keyof typeof SORT_KEYS;
export const SORT_NAMES = Object.keys(SORT_KEYS) as SortName[];
export const DEFAULT_SORT: SortName = '최신 연식순';

/** Applies all filters to the models and their grades, and sorts the remaining models. */
export function filterAndSortModels(
  models: readonly Model[],
  selection: SelectedOptions,
  sort: SortName,
): Model[] {
  const filtered = NEW_SORTING_ITEM_LIST.reduce(
    (remaining, { key }) => filterModelsByOptions(remaining, FILTERS[key], selection[key]),
    models,
  );
  return [...filtered].sort((one, other) => SORT_KEYS[sort](one) - SORT_KEYS[sort](other));
}
