import { useQuery } from '@tanstack/react-query';

import { requestCarGradeInfo } from '@/cars/carApi';
import type { CarTags, VsCar, VsPair } from '@/cars/types';
import { CAR_GRADE_INFO } from '@/core/api/apiPaths';
import { sameForEveryone } from '@/core/api/query';

const discountOf = async (gradeId: number) =>
  [gradeId, (await requestCarGradeInfo(gradeId)).discount_cash] as const;

/**
 * The chosen cars with the discount that the published post takes off their price. The pickers keep only its rate,
 * cut to one decimal: it comes close, until the amount is here.
 */
export function useDiscounted<Cars extends VsPair | CarTags>(cars: Cars): Cars {
  const entries: [string, VsCar | undefined][] = Object.entries(cars);
  const gradeIds = entries.flatMap(([, car]) => car?.gradeId ?? []);
  const { data: discounts } = useQuery({
    queryKey: [CAR_GRADE_INFO, gradeIds],
    ...sameForEveryone,
    queryFn: async () => new Map(await Promise.all(gradeIds.map(discountOf))),
    enabled: gradeIds.length > 0,
  });

  const withDiscount = (car: VsCar | undefined) =>
    car?.gradeId && {
      discount: discounts?.get(car.gradeId) ?? ((car.price ?? 0) * Number(car.discountRate ?? 0)) / 100,
    };
  return Object.fromEntries(entries.map(([key, car]) => [key, { ...car, ...withDiscount(car) }])) as Cars;
}
