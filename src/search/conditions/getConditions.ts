import { CONDITION_TABLES } from './conditionTables';
import type { Condition, FilterKey } from './types';

/** The conditions of a filter, in the groups in which its form shows them. */
export const getConditionGroups = (filterKey: FilterKey): readonly (readonly Condition[])[] =>
  CONDITION_TABLES[filterKey];

export const getConditions = (filterKey: FilterKey) => getConditionGroups(filterKey).flat();

export const getSliderConditions = (filterKey: FilterKey) =>
  getConditions(filterKey).filter((condition) => condition.kind === 'slider');

/** Returns the conditions for which the user chooses items from a list. These are all conditions except the sliders. */
export const getChoiceConditions = (filterKey: FilterKey) =>
  getConditions(filterKey).filter((condition) => condition.kind !== 'slider');
