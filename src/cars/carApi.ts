import {
  BRAND,
  CAR_BRAND,
  CAR_GRADE,
  CAR_GRADE_INFO,
  CAR_GRADE_PUSH,
  CAR_MODEL,
  CAR_MODEL_YEAR,
  SPECIAL_CAR_BRAND,
  USER_CAR_BOOKMARK,
  V7,
  V7_1,
} from '@/core/api/apiPaths';
import { apiClient, newApiClient, type MainApiEnvelope, type NewApiEnvelope } from '@/core/api/http';
import { getBareList, getData, getList } from '@/core/api/requests';
import { addQueryParams } from '@/core/api/urlParts';

import type { CarListItem } from './list/types';
import type {
  CarBrand,
  CarGradeGroup,
  CarGradeInfo,
  CarListQuery,
  CarModel,
  CarModelYear,
  SpecialCarBrand,
} from './types';

export const fetchBrandData = () => getBareList<CarBrand>(`${V7}/${BRAND}`);

export const fetchElectricBrandData = () =>
  getBareList<CarBrand>(addQueryParams(`${V7}/${BRAND}`, { option: 'electric' }));

/** Loads one list of the catalogue, such as the models of a brand. Throws if the response has no list. */
const fetchCatalogueLevel = <Row>(path: string, { carStatus, option, fuelType }: CarListQuery) =>
  getList<Row>(addQueryParams(`${V7}/${path}`, { state: carStatus, option, fuel_type: fuelType }));

/** Adds an empty list to a group of grades for which the server has sent none. */
export const addMissingGrades = <Group extends { grades: unknown[] }>(group: Group): Group => ({
  ...group,
  grades: group.grades ?? [],
});

export const fetchCarBrandData = (query: CarListQuery) => fetchCatalogueLevel<CarBrand>(CAR_BRAND, query);

export const fetchCarModelData = (query: CarListQuery) =>
  fetchCatalogueLevel<CarModel>(`${CAR_MODEL}/${query.brandId}`, query);

export const fetchCarYearData = (query: CarListQuery) =>
  fetchCatalogueLevel<CarModelYear>(`${CAR_MODEL_YEAR}/${query.modelId}`, query);

export const fetchCarGradeData = async (query: CarListQuery) =>
  (await fetchCatalogueLevel<CarGradeGroup>(`${CAR_GRADE}/${query.yearId}`, query)).map(addMissingGrades);

export const fetchSearchBrandData = () => getList<CarBrand>(`${V7_1}/${BRAND}`);

export const fetchSpecialCarBrands = () =>
  newApiClient.get<NewApiEnvelope<{ brandList: SpecialCarBrand[] }>>(SPECIAL_CAR_BRAND);

export const fetchBookmarkedCarData = () => getList<CarListItem>(`${V7_1}/${USER_CAR_BOOKMARK}`);

/** Bookmarks the car for the member, or removes the bookmark if `is_push` is false. */
export const requestCarGradePush = ({
  carGradeId,
  body,
}: {
  carGradeId: number;
  body: { is_push: boolean };
}) => apiClient.post<MainApiEnvelope>(`${V7}/${CAR_GRADE_PUSH}/${carGradeId}`, body);

export const requestCarGradeInfo = (gradeId: number) =>
  getData<CarGradeInfo>(`${V7}/${CAR_GRADE_INFO}/${gradeId}`);
