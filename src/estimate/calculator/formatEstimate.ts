import { addComma } from '@/core/format';

import { RENT_AGE_TYPE } from './buyTypeTables';

export const won = (amount: number | undefined) => `${addComma(amount)}원`;

/** `suffix` is "~" for a rate that is the lowest possible. */
export const percent = (rate: number | undefined, suffix = '') => `${rate ?? '-'}%${suffix}`;

export const ageLabelOf = (age: number) => (age === RENT_AGE_TYPE.standard ? '만 26세 이상' : '만 21-25세');
