import { useQuery } from '@tanstack/react-query';

import { CAR_GRADE_INFO } from '@/core/api/apiPaths';
import { sameForEveryone } from '@/core/api/query';

import { requestCarGradeInfo } from '../carApi';
import type { VsCar } from '../types';

/**
 * Loads the price and the discount of a chosen car, in won. While they load, this calculates the discount from the
 * discount rate. The result is less exact, because the rate has only one decimal.
 */
export function useCarPriceAndDiscount({ gradeId, price = 0, discountRate }: VsCar) {
  const { data } = useQuery({
    queryKey: [CAR_GRADE_INFO, gradeId],
    ...sameForEveryone,
    queryFn: () => requestCarGradeInfo(gradeId!),
    enabled: Boolean(gradeId),
  });
  if (data) return { price: data.price, discount: data.discount_cash };
  return { price, discount: (price * Number(discountRate ?? 0)) / 100 };
}
