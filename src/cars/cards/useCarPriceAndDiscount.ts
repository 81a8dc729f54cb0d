import { useQuery } from '@tanstack/react-query';

import { CAR_GRADE_INFO } from '@/core/api/apiPaths';
import { sameForEveryone } from '@/core/api/query';

import { requestCarGradeInfo } from '../carApi';
import type { VsCar } from '../types';

/** Returns the price and the discount of a chosen car, in won. */
export function useCarPriceAndDiscount({ gradeId, price: knownPrice, discountRate }: VsCar) {
  const { data } = useQuery({
    queryKey: [CAR_GRADE_INFO, gradeId],
    ...sameForEveryone,
    queryFn: () => requestCarGradeInfo(gradeId!),
    enabled: Boolean(gradeId),
  });
  const price = data?.price ?? knownPrice;
  // Until the exact discount is loaded, calculate it from the discount rate, which is rounded to one decimal.
  const estimatedDiscount = (Number(price ?? 0) * Number(discountRate ?? 0)) / 100;
  return { price, discount: data?.discount_cash ?? estimatedDiscount };
}
