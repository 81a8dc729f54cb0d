import { addComma } from '@/core/format';

import { RENT_AGE_TYPE } from './buyTypeTables';

export const formatWon = (amount: number | undefined) => `${addComma(amount)}원`;

/** Pass "~" as the suffix if the rate is only the lowest possible one: "3.9%~". */
export const formatPercent = (rate: number | undefined, suffix = '') => `${rate ?? '-'}%${suffix}`;

export const getAgeLabel = (age: number) => (age === RENT_AGE_TYPE.standard ? '만 26세 이상' : '만 21-25세');
