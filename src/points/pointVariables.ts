import { addComma } from '@/core/format';
import { isEmpty } from '@/core/utils';

import type { PointVariable } from './types';

export const findAmount = (variables: PointVariable[] | undefined, type: PointVariable['type']) =>
  variables?.find((variable) => variable.type === type)?.amount;

/** Returns a text such as "3,000P". An unknown amount is "- P", and not 0. */
export const formatPoints = (amount: number | null | undefined) =>
  `${isEmpty(amount) ? '- ' : addComma(amount)}P`;
