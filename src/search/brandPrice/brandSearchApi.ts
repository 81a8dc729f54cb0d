import { addMissingGrades } from '@/cars/carApi';
import {
  BRAND,
  BRAND_ELECTRIC_PRICE_LIST,
  POPULAR_BRAND_LIST,
  POPULAR_EV_BRAND_LIST,
  V7,
} from '@/core/api/apiPaths';
import { apiClient } from '@/core/api/http';
import { getBareList, getList } from '@/core/api/requests';
import { toPathSegment } from '@/core/api/urlParts';

import type {
  BrandCondition,
  BrandIdParam,
  BrandMonthlyNotice,
  BrandPriceQuery,
  ElectricPriceQuery,
  ElectricVehicleItemInterface,
  PopularRankCar,
  PricedGroups,
  RegionQuery,
  VehicleItemInterface,
} from './types';

/** Filters that the server applies to the price list of a brand. `is_suv=1` in the address requests only SUVs. */
export const SORTING_ITEM_LIST: readonly BrandCondition[] = [
  { params: 'is_buy', label: '판매중만 보기' },
  { params: 'is_sedan', label: '세단' },
  { params: 'is_suv', label: 'SUV' },
  { params: 'is_coupe', label: '쿠페' },
  { params: 'is_gasoline', label: '가솔린' },
  { params: 'is_diesel', label: '디젤' },
];

/** Encodes the characters that would end or change a query value. The HTTP client encodes all others. */
const encodeQueryValue = (value: unknown) => String(value).replace(/[%&#+]/g, encodeURIComponent);

/** Returns "&name=value", or an empty text if the value is missing. */
const optionalParam = (name: string, value?: string) => (value ? `&${name}=${encodeQueryValue(value)}` : '');
const brandPath = (id: BrandIdParam) => `${V7}/${BRAND}/${toPathSegment(id)}`;

/** Loads cars with their grades. The server may send null instead of an empty list, also inside of a car. */
const getPriceList = async <Car extends PricedGroups>(path: string) =>
  (await getBareList<Car>(path)).map((car) => ({ ...car, groups: (car.groups ?? []).map(addMissingGrades) }));

export function fetchBrandSearchData({ cargradeId, brandCondition = [] }: BrandPriceQuery) {
  const flags = brandCondition.map(({ params }) => `${params}=1`).join('&');
  return getPriceList<VehicleItemInterface>(`${brandPath(cargradeId)}/price-list${flags && `?${flags}`}`);
}

export const fetchBrandSearchEvData = ({ brandName, area1 = '', area2 }: ElectricPriceQuery) =>
  getPriceList<ElectricVehicleItemInterface>(
    `${V7}/${BRAND_ELECTRIC_PRICE_LIST}?area1=${encodeQueryValue(area1)}${optionalParam('brand_name', brandName)}${optionalParam('area2', area2)}`,
  );

export async function fetchBrandMonthlyNotice(id: BrandIdParam): Promise<BrandMonthlyNotice> {
  const { data } = await apiClient.get<BrandMonthlyNotice | null>(`${brandPath(id)}/monthly-notice`);
  if (!data || typeof data !== 'object') throw new Error('The reply holds no notice.');
  return data;
}

export const fetchPopularBrandList = (id: BrandIdParam) =>
  getList<PopularRankCar>(`${V7}/${POPULAR_BRAND_LIST}?id_brand=${encodeQueryValue(id)}`);

/** Requests the most popular electric cars. Here, the server expects `area_1`, but for the price list `area1`. */
export const fetchPopularEvBrandList = ({ area1, area2 }: RegionQuery) =>
  getList<PopularRankCar>(
    `${V7}/${POPULAR_EV_BRAND_LIST}?num_data=3${optionalParam('area_1', area1)}${optionalParam('area_2', area2)}`,
  );
