import type { RefObject } from 'react';

import { getFormattedDate } from './format';
import { decodeUriText } from './web/webAddress';

/** Absent, blank, a placeholder text, not a number, or without content. 0 and false are values. */
export function isEmpty(value: unknown): boolean {
  if (value === null || value === undefined) return true;
  if (typeof value === 'string') {
    return value === 'null' || value === 'undefined' || ['', "''"].includes(value.trim());
  }
  if (typeof value === 'number') return Number.isNaN(value);
  return typeof value === 'object' && ['{}', '[]'].includes(JSON.stringify(value));
}

export const escapeForPattern = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** The decoded value of a query parameter: null when it is missing, empty when it has no value. */
export function getParamValueByName(name: string, url?: string | null): string | null {
  const match = url?.match(new RegExp(`[?&]${escapeForPattern(name)}(?:=([^&#]*)|(?=[&#]|$))`));
  return match ? decodeUriText((match[1] ?? '').replace(/\+/g, ' ')) : null;
}

/** The text after the first "name=" anywhere in the URL, as it stands. */
export function getQueryValue(url: string | null | undefined, name: string): string | undefined {
  const start = url?.indexOf(`${name}=`) ?? -1;
  return start < 0 ? undefined : url?.slice(start + name.length + 1).split('&')[0];
}

export const addHttpsPrefix = (url: string) => (url.includes('://') ? url : `https://${url}`);

/** Toggles an item of a selection. */
export function getSelectedItemList<Item>(list: readonly Item[], item: Item): Item[] {
  const position = list.indexOf(item);
  return position < 0 ? [...list, item] : list.filter((_, index) => index !== position);
}

/** The list cut into rows. */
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

export const getMatchedObjKeyStrValue = (record: object, value: unknown): string | undefined =>
  Object.entries(record).find(([, member]) => member === value)?.[0];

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

/** Structural equality of two forms. Nothing equals an absent or empty value, not even another one. */
export function deepComparison(a: unknown, b: unknown): boolean {
  if (!a || !b) return false;
  if (Array.isArray(a) && Array.isArray(b)) return hasEqualItems(a, b);
  if (!isRecord(a) || !isRecord(b)) return a === b;
  const isBlank = (record: object) => JSON.stringify(record) === '{}';
  if (isBlank(a) || isBlank(b)) return isBlank(a) && isBlank(b);
  const keys = Object.keys(a);
  return (
    keys.length === Object.keys(b).length && keys.every((key) => key in b && isSameValue(a[key], b[key]))
  );
}
