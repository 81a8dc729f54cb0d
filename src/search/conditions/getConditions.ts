import { CONDITION_TABLES } from './conditionTables';
import type { Condition, FilterKey } from './types';

/** The groups of a filter's form. */
export const getConditionGroups = (key: FilterKey): readonly (readonly Condition[])[] =>
  CONDITION_TABLES[key];

export const getConditions = (key: FilterKey) => getConditionGroups(key).flat();
export const getSliderConditions = (key: FilterKey) =>
  getConditions(key).filter((condition) => condition.kind === 'slider');
export const getChoiceConditions = (key: FilterKey) =>
  getConditions(key).filter((condition) => condition.kind !== 'slider');
