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

/** Loads the regions or districts where a brand has showrooms or service centres, or the centres themselves. */
async function fetchRegionsOrCenters<Row>({
  id,
  type,
  city,
  district,
}: CenterQuery): Promise<CenterList<Row>> {
  // The server returns:
  // - without a city: the regions
  // - with a city: its districts
  // - with a city and a district: the centres in the district
  const filter = { center_type: type, area_1: city, area_2: district };
  const path = addQueryParams(`${V7}/${BRAND_CENTER_LIST}/${id}`, filter);
  return (await getData<CenterList<Row> | null>(path)) ?? {};
}

export const fetchCityData = ({ id, type }: CenterQuery) =>
  fetchRegionsOrCenters<CenterAreaRow>({ id, type });

export const fetchDistrictData = ({ id, type, city }: CenterQuery) =>
  fetchRegionsOrCenters<CenterDistrictRow>({ id, type, city });

export const fetchCenterData = (query: CenterQuery) => fetchRegionsOrCenters<CenterRow>(query);

export const fetchElectricLocationList = () =>
  getBareList<ElectricLocation>(`${V7}/${CAR_SEARCH_ELECTRIC_GRANTS_AREA}`);
