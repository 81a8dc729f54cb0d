import type { RefObject } from 'react';

import { getFormattedDate } from './format';
import { decodeUriText } from './web/webAddress';

/** True for null, undefined, NaN, blank texts, empty objects and empty lists. 0 and false are not empty. */
export function isEmpty(value: unknown): boolean {
  if (value === null || value === undefined) return true;
  if (typeof value === 'string') {
    // A missing value may have become the text "null", "undefined" or "''".
    return value === 'null' || value === 'undefined' || ['', "''"].includes(value.trim());
  }
  if (typeof value === 'number') return Number.isNaN(value);
  return typeof value === 'object' && ['{}', '[]'].includes(JSON.stringify(value));
}

export const escapeForPattern = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** Returns the decoded value of a URL's query parameter. Null if the parameter is missing, "" if it has no value. */
export function getParamValueByName(name: string, url?: string | null): string | null {
  const match = url?.match(new RegExp(`[?&]${escapeForPattern(name)}(?:=([^&#]*)|(?=[&#]|$))`));
  return match ? decodeUriText((match[1] ?? '').replace(/\+/g, ' ')) : null;
}

/**
 * Returns the text between "name=" and the next "&", without decoding it. `getParamValueByName` is more exact: this
 * function also finds "id=" in "userid=7".
 */
export function getQueryValue(url: string | null | undefined, name: string): string | undefined {
  const start = url?.indexOf(`${name}=`) ?? -1;
  return start < 0 ? undefined : url?.slice(start + name.length + 1).split('&')[0];
}

export const addHttpsPrefix = (url: string) => (url.includes('://') ? url : `https://${url}`);

/** Returns the selection with the item added, or removed if it was selected. */
export function getSelectedItemList<Item>(list: readonly Item[], item: Item): Item[] {
  const selectedIndex = list.indexOf(item);
  return selectedIndex < 0 ? [...list, item] : list.filter((_, index) => index !== selectedIndex);
}

/** Splits the list into rows of the given length. */
export function mappingArrElements<Item>(list: readonly Item[], rowLength: number): Item[][] {
  const rows: Item[][] = [];
  for (let start = 0; start < list.length; start += rowLength) {
    rows.push(list.slice(start, start + rowLength));
  }
  return rows;
}

export const getJoinedStr = (list?: readonly unknown[] | null) => list?.join(',');

/** Shuffles the list in place. */
export function getShuffledList<Item>(list: Item[]): Item[] {
  for (let last = list.length - 1; last > 0; last -= 1) {
    const other = Math.floor(Math.random() * (last + 1));
    [list[last], list[other]] = [list[other]!, list[last]!];
  }
  return list;
}

/** Finds the field that has this value, and returns the name of the field. */
export const getMatchedObjKeyStrValue = (record: object, value: unknown): string | undefined =>
  Object.entries(record).find(([, recordValue]) => recordValue === value)?.[0];

export const getMatchedObjKeyValue = (record: object, value: unknown): number =>
  Number(getMatchedObjKeyStrValue(record, value));

export const formatDate = (date?: Date | null) => (date ? getFormattedDate(date) : '');

type Scrollable = { scrollTo(target: { x: number; y: number; animated: boolean }): void };

export function setScrollToTop(view: RefObject<Scrollable | null>): void {
  view.current?.scrollTo({ x: 0, y: 0, animated: true });
}

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const hasEqualItems = (a: readonly unknown[], b: readonly unknown[]) =>
  a.length === b.length && a.every((item, index) => isSameValue(item, b[index]));

function isSameValue(a: unknown, b: unknown): boolean {
  if (Array.isArray(a) && Array.isArray(b)) return hasEqualItems(a, b);
  if (isRecord(a) && isRecord(b)) return deepComparison(a, b);
  return a === b;
}

/** True if two objects or lists have equal content. Always false if a value is null, undefined, 0, "" or false. */
export function deepComparison(a: unknown, b: unknown): boolean {
  if (!a || !b) return false;
  if (Array.isArray(a) && Array.isArray(b)) return hasEqualItems(a, b);
  if (!isRecord(a) || !isRecord(b)) return a === b;
  // An object is also blank if it has fields, but each of them is undefined or a function. JSON leaves these out.
  const isBlank = (record: object) => JSON.stringify(record) === '{}';
  if (isBlank(a) || isBlank(b)) return isBlank(a) && isBlank(b);
  const keys = Object.keys(a);
  const hasSameFieldCount = keys.length === Object.keys(b).length;
  return hasSameFieldCount && keys.every((key) => key in b && isSameValue(a[key], b[key]));
}
