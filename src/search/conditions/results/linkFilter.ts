import type { SearchResultParams } from '@/core/navigation/routeParams';

import { CONDITION_TABLES } from '../conditionTables';
import { getOptionParameter } from '../options';
import type { Choice, Condition, ConditionValues, ConditionSearchQuery, ListTarget } from '../types';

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

/** The server may know more than the buttons: fuels, for example. A stranger's sentence would look like the app's own. */
const isName = (item: Choice) => /^[\p{L}\d]{1,10}( [\p{L}\d]{1,10})?$/u.test(String(item));

/** In the words of the buttons or in the server's. Of a brand's id the screen shows the name. */
function isShown(item: Choice, condition: Condition): boolean {
  if (condition.kind === 'options') return getOptionParameter([item]) !== '';
  if (condition.kind !== 'buttons') return true;
  const labels = condition.list.map(String);
  return [...labels, ...(condition.toServerValues?.(labels) ?? [])].includes(String(item)) || isName(item);
}

export const readIsOnSale = ({ isOnSale }: SearchResultParams) => Boolean(isOnSale) && isOnSale !== 'false';

/** A push promises the cars of its own filter. Any other link lays its conditions over the stored one. */
export const isFromPush = ({ from }: SearchResultParams) => from === 'push';

/** A link's own conditions. Its labels go to the server as they stand. */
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

/**
 * A link's filter as lists, for its tags. A range needs both of its ends.
 */
export function readLinkConditions(params: SearchResultParams): ConditionValues {
  return Object.fromEntries(
    CONDITIONS.map((condition) => {
      if (condition.kind !== 'slider') {
        const list = readList(params[condition.name]);
        return [condition.target, list?.filter((item) => isShown(item, condition))];
      }
      const range = [readNumber(params[`min${condition.name}`]), readNumber(params[`max${condition.name}`])];
      return [condition.target, range.includes(undefined) ? [] : range];
    }),
  );
}

/** The parameters that change where a condition is taken out of the link's filter: a range, or one item of a list. */
export function getParamsWithoutCondition(params: SearchResultParams, target: ListTarget, removed?: Choice) {
  const { kind, name } = CONDITIONS.find((condition) => condition.target === target)!;
  if (kind === 'slider') return { [`min${name}`]: undefined, [`max${name}`]: undefined };
  return { [name]: JSON.stringify(readList(params[name])?.filter((item) => item !== removed)) };
}
