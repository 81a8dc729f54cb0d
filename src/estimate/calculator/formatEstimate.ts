import type { Price } from '@/cars/priceRange';
import { addComma } from '@/core/format';
import { isEmpty } from '@/core/utils';

import { RENT_AGE_TYPE } from './buyTypeTables';

/** Returns a text such as "+5,000원" if the sign is "+". Returns "-" if the amount is unknown. */
export const formatWon = (amount: Price, sign = '') =>
  isEmpty(amount) ? '-' : `${sign}${addComma(amount)}원`;

/** Pass "~" as the suffix if the rate is only the lowest possible one: "3.9%~". Returns "-" if it is unknown. */
export const formatPercent = (rate: number | null | undefined, suffix = '') =>
  isEmpty(rate) ? '-' : `${rate}%${suffix}`;

export const getAgeLabel = (age: number) => (age === RENT_AGE_TYPE.standard ? '만 26세 이상' : '만 21-25세');
