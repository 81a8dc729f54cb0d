import dayjs from 'dayjs';

import { CHANGED_FUEL_TYPE_NAME } from './config/constants';

type Time = string | number | Date;

/** Returns a function that calls the given functions one after the other, each with the result of the previous one. */
export const pipe =
  (...steps: ((value: never) => unknown)[]) =>
  (value: unknown): unknown =>
    steps.reduce((result, step) => step(result as never), value);

/** Joins texts with spaces, and leaves out missing ones. Servers send null for a missing text. */
export const joinTexts = (...texts: (string | number | false | null | undefined)[]) =>
  texts.filter(Boolean).join(' ');

/** Shortens a year: 2022 becomes "22". */
export const removeYearHead = (year?: number | string | null) => (year ? String(year).slice(2) : '');

/** Replaces the server's old names for diesel and petrol by the names that the app shows. */
export function getChangedFuelType(fuelType?: string | null): string {
  if (!fuelType) return '';
  const { prevDiesel, diesel, prevGasoline, gasoline } = CHANGED_FUEL_TYPE_NAME;
  return fuelType.includes(prevDiesel)
    ? fuelType.replace(prevDiesel, diesel)
    : fuelType.replace(prevGasoline, gasoline);
}

export function addComma(value: unknown = 0): string {
  const [whole = '', ...fraction] = String(Number(value)).split('.');
  return [whole.replace(/\B(?=(\d{3})+$)/g, ','), ...fraction].join('.');
}

/** Converts won to 만원 (10,000 won), without a fraction. Returns the value unchanged if it is no number. */
export function convertNumToKrw<Value>(value: Value): string | Exclude<Value, number> {
  if (typeof value !== 'number') return value as Exclude<Value, number>;
  return addComma(Math.trunc(value / 10000) || 0); // "|| 0" turns -0 into 0.
}

export const getLastTwoDigits = (value: number) => value % 100;
export const checkIsInteger = (value: unknown) => Number.isInteger(value);
export const addDecimalZero = <Value>(value: Value) => (checkIsInteger(value) ? `${value}.0` : value);

/** Returns the share of the first number in the sum of all numbers, in per cent. */
export function getAveragePercentage(part: number, ...otherParts: number[]): string {
  const sum = otherParts.reduce((total, other) => total + other, part);
  return `${sum === 0 ? 0 : Math.round((part / sum) * 100)}%`;
}

/** Rounds a number with a fraction: 4.35 becomes "4.4". Returns null for 0 and for a missing value. */
export function checkDecimal(value?: number | string | null, decimals = 1): number | string | null {
  if (!value) return null;
  if (typeof value === 'string' || checkIsInteger(value)) return value;
  // `toFixed` alone would round 4.35 to 4.3, because the computer stores 4.35 as slightly less.
  const scale = 10 ** decimals;
  return (Math.round(value * scale) / scale).toFixed(decimals);
}

/** Returns an empty text if the time is missing or invalid. */
export function formatTime(time: Time | null | undefined, pattern: string): string {
  const moment = dayjs(time ?? NaN);
  return moment.isValid() ? moment.format(pattern) : '';
}

export const getCurrentMonth = (time: Time) => formatTime(time, 'M');
export const getFormattedDate = (time: Time) => formatTime(time, 'YYYY.MM.DD');

export function getWeekOfMonth(time: Time): number {
  const date = dayjs(time);
  return Math.ceil((date.date() + date.startOf('month').day()) / 7);
}

export const isDone = (time: Time) => dayjs().isAfter(time);
export const isNotDone = (time: Time) => dayjs().isBefore(time);

/** Minutes since the given time, with a fraction. */
export const getDuration = (time: Time) => dayjs().diff(time) / 60_000;

const HOUR = 60;
const DAY = 24 * HOUR;
const WEEK = 7 * DAY;

export function getElapsedTime(time: Time): string {
  const minutes = getDuration(time);
  if (minutes < 1) return '방금 전';
  if (minutes < HOUR) return `${Math.floor(minutes)}분 전`;
  if (minutes < DAY) return `${Math.floor(minutes / HOUR)}시간 전`;
  if (minutes < WEEK) return `${Math.floor(minutes / DAY)}일 전`;
  return formatTime(time, dayjs(time).isSame(dayjs(), 'year') ? 'MM.DD' : 'YY.MM.DD');
}

export type Countdown = { day: number; hour: number; min: number; sec: number };

export function renderTimeFunc({ day, hour, min, sec }: Countdown): string {
  const twoDigits = (value: number) => String(value).padStart(2, '0');
  const seconds = `${twoDigits(sec)}초`;
  if (!day && !hour && !min) return seconds;
  const minutes = `${twoDigits(min)}분 ${seconds}`;
  if (!day && !hour) return minutes;
  if (!day) return `${hour}시간 ${minutes}`;
  return `${day}일 ${twoDigits(hour)}시간 ${minutes}`;
}
