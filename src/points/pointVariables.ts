import type { PointVariable } from './types';

export const amountOf = (variables: PointVariable[] | undefined, type: PointVariable['type']) =>
  variables?.find((variable) => variable.type === type)?.amount;
