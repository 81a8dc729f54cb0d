/*
 * Flattens a filter's grouped conditions into one list in form order, then splits that list by
 * kind, so each condition is either a slider or a choice.
 */
import { CONDITION_TABLES } from './conditionTables';
import type { Condition, FilterKey } from './types';

/** The groups of a filter's form. */
export const groupsOf = (key: FilterKey): readonly (readonly Condition[])[] => CONDITION_TABLES[key];

export const conditionsOf = (key: FilterKey) => groupsOf(key).flat();
export const slidersOf = (key: FilterKey) =>
  conditionsOf(key).filter((condition) => condition.kind === 'slider');
export const choicesOf = (key: FilterKey) =>
  conditionsOf(key).filter((condition) => condition.kind !== 'slider');
