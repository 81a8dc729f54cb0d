import {
  CAR_STATUS_TYPE as STATE,
  ELECTRIC_FUEL_TYPE,
  HIGH_END_BRAND_ID_NAME,
} from '@/core/config/constants';

import type { CarCompareOption, CarCompareSide, CellValue, ComparedPair } from './types';

export const NO_DATA = '정보없음';

export const isElectric = ({ detail_info }: CarCompareSide) => detail_info.fuel_type === ELECTRIC_FUEL_TYPE;

export const isHighEnd = ({ basic_info }: CarCompareSide) => basic_info.id_carbrand in HIGH_END_BRAND_ID_NAME;

/** True if both cars have the same body: they are grades of the same model, and equally wide. */
export function haveSameBody([first, second]: ComparedPair): boolean {
  const { model } = first.basic_info;
  const { width } = first.size_info;
  // If the server doesn't know the model or the width of either car, they can't be compared.
  if (!model || !width) return false;
  return width === second.size_info.width && model === second.basic_info.model;
}

/** Returns `a - b`, rounded down to one decimal. */
export const calcCompareValue = (a: number, b: number) => Math.floor(10 * a - 10 * b) / 10;

type Difference = { firstCompareValue?: number; secondCompareValue?: number };

/**
 * Compares the values of two cars. The better car gets a badge with the difference: with "more", this is the car with the
 * larger value, and with "less" the car with the smaller value.
 *
 * For example, `compareMoreAndLess('less', '1,600', '2,000')` returns `{ firstCompareValue: 400 }`: the first car
 * gets a badge with the number 400.
 */
export function compareMoreAndLess(
  valueWithBadge: 'more' | 'less',
  first: CellValue,
  second: CellValue,
): Difference {
  if (!first || !second) return {};
  const areTexts = typeof first === 'string' && typeof second === 'string';
  // Texts can have commas, such as "1,600".
  const toNumber = (value: number | string) => Number(areTexts ? String(value).replaceAll(',', '') : value);
  const difference = calcCompareValue(toNumber(first), toNumber(second));
  // The difference is 0 if the values are equal, and NaN if one of them is not a number.
  if (!difference) return {};
  const hasFirstBadge = valueWithBadge === 'more' ? difference > 0 : difference < 0;
  const badgeValue = Math.abs(difference);
  return hasFirstBadge ? { firstCompareValue: badgeValue } : { secondCompareValue: badgeValue };
}

export const PARKING_LOTS = ['new', 'old'] as const;
export type ParkingLotType = (typeof PARKING_LOTS)[number];
export type RiskLevel = 0 | 1 | 2 | 3;

const PARKING_SPACE_WIDTH_CM: Record<ParkingLotType, number> = { new: 250, old: 230 };
const BODY_STYLES_WITH_LONG_DOORS = ['쿠페', '컨버터블'];

/** Returns how likely the car's door hits the next car in a parking lot: from 0 (unlikely) to 3 (very likely). */
export function calcDoorContactRiskType(
  lotType: ParkingLotType,
  bodyStyle: string | null | undefined,
  widthMm: number | null | undefined,
): RiskLevel {
  // If the width of the car is unknown, this is NaN. Then the level is 3.
  const freeWidthCm = PARKING_SPACE_WIDTH_CM[lotType] - (widthMm ?? NaN) / 10;
  const hasLongDoors = BODY_STYLES_WITH_LONG_DOORS.includes(bodyStyle ?? '');
  // The free width in cm that a car needs for each level.
  const [widthForLevel0, widthForLevel1, widthForLevel2] = hasLongDoors
    ? ([80, 70, 65] as const)
    : ([60, 50, 40] as const);
  if (freeWidthCm >= widthForLevel0) return 0;
  if (freeWidthCm >= widthForLevel1) return 1;
  if (freeWidthCm >= widthForLevel2) return 2;
  return 3;
}

type Options = readonly CarCompareOption[];

/** True if the car has the option, either as standard or at an extra price. */
const isSupported = (option?: CarCompareOption) => option?.state === 1 || option?.state === 2;

export const calcTotalSupportOptions = (options: Options) => options.filter(isSupported).length;

/** Counts how many of the options with these IDs the car has. The option with the ID n is at the index n - 1. */
export const calcSupportOptions = (options: Options, ids: readonly number[]) =>
  ids.filter((id) => isSupported(options[id - 1])).length;

/** True if the server has no data about the car's options. */
export const judgeDisabledOptions = (options: Options) => options.every(({ state }) => (state ?? -1) === -1);

const TEXTS_FOR_CARS_WITHOUT_PRICES: Record<number, string | undefined> = {
  [STATE.soldoutBeforeDiscontinued]: '완판차량',
  [STATE.manufacturerSales]: '제조사 문의',
  [STATE.discontinued]: '단종차량',
  [STATE.discontinedOldModel]: '단종차량',
};

/**
 * Returns the text that replaces each price if dealers don't sell the car, for example because it is sold out.
 * Undefined for all other cars.
 */
export function getSaleStatus(state: number) {
  const text = TEXTS_FOR_CARS_WITHOUT_PRICES[state];
  return text ? { discount: text, brand: text, installment: text, lease: text, rent: text } : undefined;
}

/**
 * Returns the part of the text before the separator, or the part after it. For example, "27.0/1500-4500" becomes "27.0"
 * with the separator "/".
 */
export function extractFromSeparatedChar(text: CellValue, separator: string, part = 'head'): CellValue {
  if (typeof text !== 'string' || !text.includes(separator)) return text;
  return text.split(separator)[part === 'head' ? 0 : 1];
}
