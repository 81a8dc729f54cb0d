import {
  BRAND,
  BRAND_ELECTRIC_PRICE_LIST,
  POPULAR_BRAND_LIST,
  POPULAR_EV_BRAND_LIST,
  V7,
} from '@/core/api/apiPaths';
import { apiClient } from '@/core/api/http';
import { getData } from '@/core/api/requests';
import { toPathSegment } from '@/core/api/urlParts';

import type {
  BrandCondition,
  BrandIdParam,
  BrandMonthlyNotice,
  BrandPriceQuery,
  ElectricPriceQuery,
  ElectricVehicleItemInterface,
  PopularRankCar,
  RegionQuery,
  VehicleItemInterface,
} from './types';

/** The flags that a brand's price list takes. */
export const SORTING_ITEM_LIST: readonly BrandCondition[] = [
  { params: 'is_buy', label: '판매중만 보기' },
  { params: 'is_sedan', label: '세단' },
  { params: 'is_suv', label: 'SUV' },
  { params: 'is_coupe', label: '쿠페' },
  { params: 'is_gasoline', label: '가솔린' },
  { params: 'is_diesel', label: '디젤' },
];

/** Only what would end or change a value is encoded here. The rest is left to the HTTP layer. */
const toValue = (value: unknown) => String(value).replace(/[%&#+]/g, encodeURIComponent);
const optional = (name: string, value?: string) => (value ? `&${name}=${toValue(value)}` : '');
const brandPath = (id: BrandIdParam) => `${V7}/${BRAND}/${toPathSegment(id)}`;

function asList<Item>(body: Item[]): Item[] {
  if (!Array.isArray(body)) throw new Error('The reply holds no list.');
  return body;
}

const getBareList = async <Item>(path: string) => asList((await apiClient.get<Item[]>(path)).data);
const getPopularCars = async (path: string) => asList(await getData<PopularRankCar[]>(path));

export function fetchBrandSearchData({ cargradeId, brandCondition = [] }: BrandPriceQuery) {
  const flags = brandCondition.map(({ params }) => `${params}=1`).join('&');
  return getBareList<VehicleItemInterface>(`${brandPath(cargradeId)}/price-list${flags && `?${flags}`}`);
}

export const fetchBrandSearchEvData = ({ brandName, area1 = '', area2 }: ElectricPriceQuery) =>
  getBareList<ElectricVehicleItemInterface>(
    `${V7}/${BRAND_ELECTRIC_PRICE_LIST}?area1=${toValue(area1)}${optional('brand_name', brandName)}${optional('area2', area2)}`,
  );

export async function fetchBrandMonthlyNotice(id: BrandIdParam): Promise<BrandMonthlyNotice> {
  const { data } = await apiClient.get<BrandMonthlyNotice | null>(`${brandPath(id)}/monthly-notice`);
  if (!data || typeof data !== 'object') throw new Error('The reply holds no notice.');
  return data;
}

export const fetchPopularBrandList = (id: BrandIdParam) =>
  getPopularCars(`${V7}/${POPULAR_BRAND_LIST}?id_brand=${toValue(id)}`);

/** Unlike the price list, this path writes the region's keys with an underscore. */
export const fetchPopularEvBrandList = ({ area1, area2 }: RegionQuery) =>
  getPopularCars(
    `${V7}/${POPULAR_EV_BRAND_LIST}?num_data=3${optional('area_1', area1)}${optional('area_2', area2)}`,
  );
