import type { RegionSelection } from '@/cars/types';

import type { ChoiceConditionRow } from './conditionTables';
import { getConditions } from './getConditions';
import { getOptionParameter } from './options';
import type {
  Choice,
  ConditionValues,
  ConditionSearchQuery,
  ConditionValuesOf,
  ElectricConditionSearchQuery,
  FilterKey,
} from './types';

/** Joins the chosen items with commas. If the server has other names for them, these names are used. */
export function joinServerValues({ toServerValues }: ChoiceConditionRow, chosen: readonly Choice[]): string {
  const values = toServerValues ? toServerValues(chosen.map(String)) : chosen;
  return values.join(',');
}

/** Converts the values of a filter to a search query. */
function toQuery(filterKey: FilterKey, values: ConditionValues) {
  const query: Record<string, Choice | undefined> = {};
  for (const condition of getConditions(filterKey)) {
    const { kind, name, target } = condition;
    const list = values[target] ?? [];
    if (kind === 'slider') {
      // For example `minPrice` and `maxPrice`.
      query[`min${name}`] = list[0];
      query[`max${name}`] = list[1];
    } else if (kind === 'options') {
      query[name] = getOptionParameter(list);
    } else {
      query[name] = joinServerValues(condition, list);
    }
  }
  return { ...query, mode: 'all' };
}

export const toNonElectricQuery = (values: ConditionValues): ConditionSearchQuery =>
  toQuery('nonElectricSearchData', values);

/** The query also contains the region of the buyer, because the price of an electric car depends on it. */
export const toElectricQuery = (
  values: ConditionValuesOf<'electricSearchData'>,
  fullCityName: string,
  region?: RegionSelection,
): ElectricConditionSearchQuery => ({
  city: fullCityName,
  division: region?.division,
  ...toQuery('electricSearchData', values),
});
