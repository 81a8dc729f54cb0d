import type { SearchResultParams } from '@/core/navigation/routeParams';

import { CONDITION_TABLES } from '../conditionTables';
import { getOptionParameter } from '../options';
import type { Choice, Condition, ConditionValues, ConditionSearchQuery, ListTarget } from '../types';

// Reads the filter that a link can contain, for example the link of a push message. The parameters are texts: a number
// for each end of a range, and a JSON list for chosen items. Parameters with other content are ignored.

// `SearchResultParams` has to contain a parameter for each of these conditions. If one is missing, this file does not
// compile.
const CONDITIONS = CONDITION_TABLES.nonElectricSearchData.flat();

function readNumber(text: unknown): number | undefined {
  const number = Number(String(text).trim() || NaN);
  return Number.isFinite(number) ? number : undefined;
}

const isChoice = (item: unknown): item is Choice => typeof item === 'string' || typeof item === 'number';

/** Parses the JSON list of chosen items in a link. Undefined if the text is not such a list. */
function parseChoices(json = ''): Choice[] | undefined {
  try {
    const list: unknown = JSON.parse(json);
    return Array.isArray(list) ? list.filter(isChoice) : undefined;
  } catch {
    return undefined;
  }
}

/** True if the item consists of one or two short words. */
const isShortName = (item: Choice) => /^[\p{L}\d]{1,10}( [\p{L}\d]{1,10})?$/u.test(String(item));

/**
 * True if the result screen may show an item of a link as a tag. Anybody can create a link, and a whole sentence in a
 * tag would look like a message of the app. So only the labels of the form and short names are allowed. The short names
 * are needed because the server knows more items than the form has, such as other fuels.
 */
function canBeShownAsTag(item: Choice, condition: Condition): boolean {
  if (condition.kind === 'options') return getOptionParameter([item]) !== '';
  // The link contains only the ID of a brand. The tag shows the brand's name from the server.
  if (condition.kind !== 'buttons') return true;
  const labels = condition.list.map(String);
  const serverNames = condition.toServerValues?.(labels) ?? [];
  return labels.includes(String(item)) || serverNames.includes(String(item)) || isShortName(item);
}

export const readIsOnSale = ({ isOnSale }: SearchResultParams) => Boolean(isOnSale) && isOnSale !== 'false';

/**
 * True if a push message has opened the results. Then only the conditions in the message's link apply. Any other link
 * is combined with the stored filter: each condition in the link replaces the same condition of the filter.
 */
export const isFromPush = ({ from }: SearchResultParams) => from === 'push';

/**
 * Converts the filter of a link to a search query. The items are sent as they are, also if the form does not offer
 * them.
 */
export function readLinkQuery(params: SearchResultParams): ConditionSearchQuery {
  const query: ConditionSearchQuery = {};
  for (const condition of CONDITIONS) {
    if (condition.kind === 'slider') {
      for (const end of [`min${condition.name}`, `max${condition.name}`] as const) {
        const value = readNumber(params[end]);
        if (value !== undefined) query[end] = value;
      }
    } else {
      const list = parseChoices(params[condition.name]);
      if (list) {
        query[condition.name] = condition.kind === 'options' ? getOptionParameter(list) : list.join(',');
      }
    }
  }
  return query;
}

/** Converts the filter of a link to values for its tags. A range only gets a tag if the link contains both ends. */
export function readLinkConditionsForTags(params: SearchResultParams): ConditionValues {
  return Object.fromEntries(
    CONDITIONS.map((condition) => {
      if (condition.kind !== 'slider') {
        const list = parseChoices(params[condition.name]);
        return [condition.target, list?.filter((item) => canBeShownAsTag(item, condition))];
      }
      const min = readNumber(params[`min${condition.name}`]);
      const max = readNumber(params[`max${condition.name}`]);
      const hasBothEnds = min !== undefined && max !== undefined;
      return [condition.target, hasBothEnds ? [min, max] : []];
    }),
  );
}

/**
 * Returns the route parameters that have to change when the user removes a condition from the filter of a link. For a
 * range these are both ends, and for a list it is the list without the removed item.
 */
export function getParamChangesToRemoveCondition(
  params: SearchResultParams,
  target: ListTarget,
  removedItem?: Choice,
) {
  const { kind, name } = CONDITIONS.find((condition) => condition.target === target)!;
  if (kind === 'slider') return { [`min${name}`]: undefined, [`max${name}`]: undefined };
  const remainingItems = parseChoices(params[name])?.filter((item) => item !== removedItem);
  return { [name]: JSON.stringify(remainingItems) };
}
