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

/** The chosen items in the server's words, but the options by their names. */
export const joinServerValues = ({ toServerValues }: ChoiceConditionRow, chosen: readonly Choice[]) =>
  (toServerValues?.(chosen.map(String)) ?? chosen).join(',');

/** The filter in the server's words. */
const toQuery = (key: FilterKey, conditions: ConditionValues) => ({
  ...Object.fromEntries(
    getConditions(key).flatMap((condition): [string, Choice | undefined][] => {
      const { name } = condition;
      const list = conditions[condition.target] ?? [];
      if (condition.kind === 'slider') {
        return [
          [`min${name}`, list[0]],
          [`max${name}`, list[1]],
        ];
      }
      return [
        [name, condition.kind === 'options' ? getOptionParameter(list) : joinServerValues(condition, list)],
      ];
    }),
  ),
  mode: 'all',
});

export const toNonElectricQuery = (conditions: ConditionValues): ConditionSearchQuery =>
  toQuery('nonElectricSearchData', conditions);

/** `city` is the full name. */
export const toElectricQuery = (
  conditions: ConditionValuesOf<'electricSearchData'>,
  city: string,
  region?: RegionSelection,
): ElectricConditionSearchQuery => ({
  city,
  division: region?.division,
  ...toQuery('electricSearchData', conditions),
});
