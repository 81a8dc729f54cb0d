import type { SearchResultParams } from '@/core/navigation/routeParams';

import { CONDITION_TABLES } from '../conditionTables';
import { getOptionParameter } from '../options';
import type { Choice, Condition, ConditionValues, ConditionSearchQuery, ListTarget } from '../types';

// The link of a push message can contain a filter, and so can other links. For example, `minPrice=20000000` is the
// lower end of a range, and `fuelType=["디젤"]` is a JSON list of chosen items. Invalid parameters are ignored.

// Each of these conditions must have a parameter in `SearchResultParams`. TypeScript checks this below.
const CONDITIONS = CONDITION_TABLES.nonElectricSearchData.flat();

function readNumber(text: unknown): number | undefined {
  const number = Number(String(text).trim() || NaN);
  return Number.isFinite(number) ? number : undefined;
}

const isChoice = (item: unknown): item is Choice => typeof item === 'string' || typeof item === 'number';

/** Returns the chosen items from the JSON list in a link. Undefined if the text is not such a list. */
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
 * True if an item of a link may be shown as a tag. Anybody can create a link, and a whole sentence in a tag would look
 * like a message of the app.
 */
function canBeShownAsTag(item: Choice, condition: Condition): boolean {
  if (condition.kind === 'options') {
    const optionId = getOptionParameter([item]);
    return optionId !== ''; // Only known options have an ID.
  }
  // The link contains only the ID of a brand. The name in the tag comes from the server.
  if (condition.kind !== 'buttons') return true;
  const labels = condition.list.map(String);
  const serverNames = condition.toServerValues?.(labels) ?? [];
  const isInForm = labels.includes(String(item)) || serverNames.includes(String(item));
  // Some items are not in the form, but the server knows them, such as other fuels. All of them have short names.
  return isInForm || isShortName(item);
}

export const readIsOnSale = ({ isOnSale }: SearchResultParams) => Boolean(isOnSale) && isOnSale !== 'false';

/**
 * True if a push message has opened the results. Then only the conditions in its link apply, and not the stored filter.
 */
export const isFromPush = ({ from }: SearchResultParams) => from === 'push';

/** Converts the filter of a link to a search query. */
export function getSearchQueryFromLink(params: SearchResultParams): ConditionSearchQuery {
  const query: ConditionSearchQuery = {};
  for (const condition of CONDITIONS) {
    if (condition.kind === 'slider') {
      // For example, `minPrice` and `maxPrice`.
      for (const name of [`min${condition.name}`, `max${condition.name}`] as const) {
        const value = readNumber(params[name]);
        if (value !== undefined) query[name] = value;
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

/** Returns the conditions of a link for the tags above the results: for each condition, a range or the chosen items. */
export function getTagValuesFromLink(params: SearchResultParams): ConditionValues {
  return Object.fromEntries(
    CONDITIONS.map((condition) => {
      if (condition.kind !== 'slider') {
        const list = parseChoices(params[condition.name]);
        return [condition.target, list?.filter((item) => canBeShownAsTag(item, condition))];
      }
      const min = readNumber(params[`min${condition.name}`]);
      const max = readNumber(params[`max${condition.name}`]);
      // A range has a tag only if the link contains both ends.
      const hasBothEnds = min !== undefined && max !== undefined;
      return [condition.target, hasBothEnds ? [min, max] : []];
    }),
  );
}

/** Returns the route parameters that change when the user removes a condition from the filter of a link. */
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
