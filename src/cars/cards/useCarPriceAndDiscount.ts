import { useQuery } from '@tanstack/react-query';

import { CAR_GRADE_INFO } from '@/core/api/apiPaths';
import { sameForEveryone } from '@/core/api/query';

import { requestCarGradeInfo } from '../carApi';
import type { VsCar } from '../types';

/** Returns the price and the discount of a chosen car, in won. */
export function useCarPriceAndDiscount({ gradeId, price = 0, discountRate }: VsCar) {
  const { data } = useQuery({
    queryKey: [CAR_GRADE_INFO, gradeId],
    ...sameForEveryone,
    queryFn: () => requestCarGradeInfo(gradeId!),
    enabled: Boolean(gradeId),
  });
  if (data) return { price: data.price, discount: data.discount_cash };
  // Until the exact discount is loaded, calculate it from the discount rate, which is rounded to one decimal.
  return { price, discount: (price * Number(discountRate ?? 0)) / 100 };
}
