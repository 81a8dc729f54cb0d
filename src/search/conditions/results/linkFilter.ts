import type { SearchResultParams } from '@/core/navigation/routeParams';

import { CONDITION_TABLES } from '../conditionTables';
import { getOptionParameter } from '../options';
import type { Choice, Conditions, ConditionSearchQuery } from '../types';

// Only the names of the table's own rows fit `SearchResultParams`: a condition that this lacks does not compile.
const CONDITIONS = CONDITION_TABLES.nonElectricSearchData.flat();

// A parameter that is no number, or no list, counts as absent.

function readNumber(text: unknown): number | undefined {
  const number = Number(String(text).trim() || NaN);
  return Number.isFinite(number) ? number : undefined;
}

const isChoice = (item: unknown): item is Choice => typeof item === 'string' || typeof item === 'number';

function readList(text = ''): Choice[] | undefined {
  try {
    const list: unknown = JSON.parse(text);
    return Array.isArray(list) ? list.filter(isChoice) : undefined;
  } catch {
    return undefined;
  }
}

export const readIsOnSale = ({ isOnSale }: SearchResultParams) => Boolean(isOnSale) && isOnSale !== 'false';

/** What a link lays over the stored filter. Its labels go to the server as they stand. */
export function readLinkQuery(params: SearchResultParams): ConditionSearchQuery {
  const query: ConditionSearchQuery = {};
  for (const condition of CONDITIONS) {
    if (condition.kind === 'slider') {
      for (const end of [`min${condition.name}`, `max${condition.name}`] as const) {
        const value = readNumber(params[end]);
        if (value !== undefined) query[end] = value;
      }
    } else {
      const list = readList(params[condition.name]);
      if (list)
        query[condition.name] = condition.kind === 'options' ? getOptionParameter(list) : list.join(',');
    }
  }
  return query;
}

/** A link's filter as lists, for its tags. A range needs both of its ends, and unknown options are not searched for. */
export function readLinkLists(params: SearchResultParams): Conditions {
  return Object.fromEntries(
    CONDITIONS.map((condition) => {
      if (condition.kind !== 'slider') {
        const list = readList(params[condition.name]);
        const isOption = condition.kind === 'options';
        return [condition.target, isOption ? list?.filter((item) => getOptionParameter([item])) : list];
      }
      const range = [readNumber(params[`min${condition.name}`]), readNumber(params[`max${condition.name}`])];
      return [condition.target, range.includes(undefined) ? [] : range];
    }),
  );
}
