import { BRAND_CENTER_LIST, CAR_SEARCH_ELECTRIC_GRANTS_AREA, V7 } from '@/core/api/apiPaths';
import { getBareList, getData } from '@/core/api/requests';
import { addQueryParams } from '@/core/api/urlParts';

import type {
  CenterAreaRow,
  CenterDistrictRow,
  CenterList,
  CenterQuery,
  CenterRow,
  ElectricLocation,
} from './types';

/** One path answers for all three levels: the server lists the one below the last name it is given. */
async function fetchLevel<Row>({ id, type, city, district }: CenterQuery): Promise<CenterList<Row>> {
  const level = { center_type: type, area_1: city, area_2: district };
  const path = addQueryParams(`${V7}/${BRAND_CENTER_LIST}/${id}`, level);
  return (await getData<CenterList<Row> | null>(path)) ?? {};
}

export const fetchCityData = ({ id, type }: CenterQuery) => fetchLevel<CenterAreaRow>({ id, type });

export const fetchDistrictData = ({ id, type, city }: CenterQuery) =>
  fetchLevel<CenterDistrictRow>({ id, type, city });

export const fetchCenterData = (query: CenterQuery) => fetchLevel<CenterRow>(query);

export const fetchElectricLocationList = () =>
  getBareList<ElectricLocation>(`${V7}/${CAR_SEARCH_ELECTRIC_GRANTS_AREA}`);
