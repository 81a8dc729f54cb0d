import {
  CAR_STATUS_TYPE as STATE,
  ELECTRIC_FUEL_TYPE,
  HIGH_END_BRAND_ID_NAME,
} from '@/core/config/constants';

import type { CarCompareOption, CarCompareSide, CellValue, ComparedPair } from './types';

export const NO_DATA = '정보없음';

export const isElectric = ({ detail_info }: CarCompareSide) => detail_info.fuel_type === ELECTRIC_FUEL_TYPE;

export const isHighEnd = ({ basic_info }: CarCompareSide) => basic_info.id_carbrand in HIGH_END_BRAND_ID_NAME;

/** Two grades of one model, as wide as each other. */
export const isSameBody = ([first, second]: ComparedPair) =>
  first.size_info.width === second.size_info.width && first.basic_info.model === second.basic_info.model;

/** The difference, rounded down to one decimal. */
export const calcCompareValue = (a: number, b: number) => Math.floor(10 * a - 10 * b) / 10;

type Difference = { firstCompareValue?: number; secondCompareValue?: number };

/** Gives the difference to the side with more, or to the side with less. Texts that are no numbers have none. */
export function compareMoreAndLess(
  direction: 'more' | 'less',
  first: CellValue,
  second: CellValue,
): Difference {
  if (!first || !second) return {};
  const areTexts = typeof first === 'string' && typeof second === 'string';
  const read = (value: number | string) => Number(areTexts ? String(value).replaceAll(',', '') : value);
  const difference = calcCompareValue(read(first), read(second));
  if (!difference) return {};
  const isFirstMarked = direction === 'more' ? difference > 0 : difference < 0;
  return { [isFirstMarked ? 'firstCompareValue' : 'secondCompareValue']: Math.abs(difference) };
}

export const PARKING_LOTS = ['new', 'old'] as const;
export type ParkingLotType = (typeof PARKING_LOTS)[number];
export type RiskLevel = 0 | 1 | 2 | 3;

const BAY_WIDTH_CM: Record<ParkingLotType, number> = { new: 250, old: 230 };
const LONG_DOORED = ['쿠페', '컨버터블'];

/** How likely a door is to hit the next car, by the centimetres that the car leaves free in its bay. */
export function calcDoorContactRiskType(
  lotType: ParkingLotType,
  bodyStyle: string | null | undefined,
  widthMm: number | null | undefined,
): RiskLevel {
  const gap = BAY_WIDTH_CM[lotType] - (widthMm ?? NaN) / 10;
  const leastGaps = LONG_DOORED.includes(bodyStyle ?? '') ? [80, 70, 65] : [60, 50, 40];
  return ([0, 1, 2] as const).find((level) => gap >= leastGaps[level]!) ?? 3;
}

type Options = readonly CarCompareOption[];

const isSupported = (option?: CarCompareOption) => option?.state === 1 || option?.state === 2;

export const calcTotalSupportOptions = (options: Options) => options.filter(isSupported).length;

export const calcSupportOptions = (options: Options, ids: readonly number[]) =>
  ids.filter((id) => isSupported(options[id - 1])).length;

/** Whether nothing is known of a car's options. */
export const judgeDisabledOptions = (options: Options) => options.every(({ state }) => state === -1);

const WHY_PRICELESS: Record<number, string | undefined> = {
  [STATE.soldoutBeforeDiscontinued]: '완판차량',
  [STATE.manufacturerSales]: '제조사 문의',
  [STATE.discontinued]: '단종차량',
  [STATE.discontinedOldModel]: '단종차량',
};

/** The texts that stand for the prices of a car that dealers do not sell. */
export function getSaleStatus(state: number) {
  const text = WHY_PRICELESS[state];
  return text ? { discount: text, brand: text, installment: text, lease: text, rent: text } : undefined;
}

export function extractFromSeparatedChar(text: CellValue, separator: string, part = 'head'): CellValue {
  if (typeof text !== 'string' || !text.includes(separator)) return text;
  return text.split(separator)[part === 'head' ? 0 : 1];
}
