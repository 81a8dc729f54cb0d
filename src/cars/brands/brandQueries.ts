import { useQuery } from '@tanstack/react-query';

import { BRAND, SPECIAL_CAR_BRAND } from '@/core/api/apiPaths';
import { sameForEveryone } from '@/core/api/query';

import { fetchSearchBrandData, fetchSpecialCarBrands } from '../carApi';
import type { CarBrand, SpecialCarBrand } from '../types';

const NO_BRANDS: readonly never[] = [];

/** The query for all brands. Use `useFetchBrand` if you need only the list. */
export const useBrandQuery = () =>
  useQuery({
    queryKey: [BRAND],
    ...sameForEveryone,
    queryFn: fetchSearchBrandData,
  });

/** Returns all brands, or an empty list until they are loaded. */
export const useFetchBrand = (): readonly CarBrand[] => useBrandQuery().data ?? NO_BRANDS;

/** Returns the makers of special vehicles. Undefined while they load, and an empty list if they could not be loaded. */
export function useFetchSpecialCarBrands(): readonly SpecialCarBrand[] | undefined {
  const { data, isPending } = useQuery({
    queryKey: [SPECIAL_CAR_BRAND],
    ...sameForEveryone,
    queryFn: async () => (await fetchSpecialCarBrands()).data,
  });
  if (isPending) return undefined;
  return data?.result?.brandList || NO_BRANDS;
}
