import type { SearchResultParams } from '@/core/navigation/routeParams';

import { CHOICES, NON_ELECTRIC_RANGES } from '../fields';
import { getOptionParameter } from '../options';
import type { Choice, ConditionSearchQuery, ListTarget } from '../types';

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
  for (const { name } of NON_ELECTRIC_RANGES) {
    for (const end of [`min${name}`, `max${name}`] as const) {
      const value = readNumber(params[end]);
      if (value !== undefined) query[end] = value;
    }
  }
  for (const { name } of CHOICES) {
    const list = readList(params[name]);
    if (list) query[name] = name === 'option' ? getOptionParameter(list) : list.join(',');
  }
  return query;
}

/** A link's filter as lists. A range needs both of its ends. */
export function readLinkLists(params: SearchResultParams): Partial<Record<ListTarget, Choice[]>> {
  return Object.fromEntries([
    ...NON_ELECTRIC_RANGES.map(({ target, name }) => {
      const range = [readNumber(params[`min${name}`]), readNumber(params[`max${name}`])];
      return [target, range.includes(undefined) ? [] : range];
    }),
    ...CHOICES.map(({ target, name }) => [target, readList(params[name])]),
  ]);
}
