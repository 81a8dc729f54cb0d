import { useQuery } from '@tanstack/react-query';

import { CAR_GRADE_INFO } from '@/core/api/apiPaths';
import { sameForEveryone } from '@/core/api/query';

import { requestCarGradeInfo } from '../carApi';
import type { VsCar } from '../types';

/**
 * What a chosen car costs, as its published post will say. The catalogue knows, whoever chose the car. Until it has
 * answered, the rate gives the discount, but for what was cut off behind its first decimal.
 */
export function useCarPrice({ gradeId, price = 0, discountRate }: VsCar) {
  const { data } = useQuery({
    queryKey: [CAR_GRADE_INFO, gradeId],
    ...sameForEveryone,
    queryFn: () => requestCarGradeInfo(gradeId!),
    enabled: Boolean(gradeId),
  });
  return data
    ? { price: data.price, discount: data.discount_cash }
    : { price, discount: (price * Number(discountRate ?? 0)) / 100 };
}
