import { addComma } from '@/core/format';
import { isEmpty } from '@/core/utils';

import type { PointVariable } from './types';

export const amountOf = (variables: PointVariable[] | undefined, type: PointVariable['type']) =>
  variables?.find((variable) => variable.type === type)?.amount;

/** An amount that nobody knows is not 0. */
export const inPoints = (amount: number | null | undefined) =>
  `${isEmpty(amount) ? '- ' : addComma(amount)}P`;
