import { useQuery } from '@tanstack/react-query';

import { BRAND, SPECIAL_CAR_BRAND } from '@/core/api/apiPaths';
import { sameForEveryone } from '@/core/api/query';

import { fetchSearchBrandData, fetchSpecialCarBrands } from '../carApi';
import type { CarBrand, SpecialCarBrand } from '../types';

const NO_BRANDS: readonly never[] = [];

export const useBrandQuery = () =>
  useQuery({
    queryKey: [BRAND],
    ...sameForEveryone,
    queryFn: async () => (await fetchSearchBrandData()).data,
  });

/** Every brand. None until they have come, and for a reply that holds no list. */
export function useFetchBrand(): readonly CarBrand[] {
  const { data } = useBrandQuery();
  return Array.isArray(data?.data) ? data.data : NO_BRANDS;
}

/** The makers of special vehicles. Nothing while they load, none when they could not be loaded. */
export function useFetchSpecialCarBrands(): readonly SpecialCarBrand[] | undefined {
  const { data, isPending } = useQuery({
    queryKey: [SPECIAL_CAR_BRAND],
    ...sameForEveryone,
    queryFn: async () => (await fetchSpecialCarBrands()).data,
  });
  if (isPending) return undefined;
  return data?.result?.brandList || NO_BRANDS;
}
