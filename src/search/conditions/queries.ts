import type { RegionSelection } from '@/cars/types';

import { conditionsOf } from './conditionsOf';
import type { ChoiceConditionRow } from './conditionTables';
import { getOptionParameter } from './options';
import type {
  Choice,
  Conditions,
  ConditionSearchQuery,
  ConditionsOf,
  ElectricConditionSearchQuery,
  FilterKey,
} from './types';

/** The chosen items in the server's words, but the options by their names. */
export const joinChosen = ({ toServerWords }: ChoiceConditionRow, chosen: readonly Choice[]) =>
  (toServerWords?.(chosen.map(String)) ?? chosen).join(',');

/** The filter in the server's words. */
const toQuery = (key: FilterKey, conditions: Conditions) => ({
  ...Object.fromEntries(
    conditionsOf(key).flatMap((condition): [string, Choice | undefined][] => {
      const { name } = condition;
      const list = conditions[condition.target] ?? [];
      if (condition.kind === 'slider') {
        return [
          [`min${name}`, list[0]],
          [`max${name}`, list[1]],
        ];
      }
      return [[name, condition.kind === 'options' ? getOptionParameter(list) : joinChosen(condition, list)]];
    }),
  ),
  mode: 'all',
});

export const toNonElectricQuery = (conditions: Conditions): ConditionSearchQuery =>
  toQuery('nonElectricSearchData', conditions);

/** `city` is the full name. */
export const toElectricQuery = (
  conditions: ConditionsOf<'electricSearchData'>,
  city: string,
  region?: RegionSelection,
): ElectricConditionSearchQuery => ({
  city,
  division: region?.division,
  ...toQuery('electricSearchData', conditions),
});
