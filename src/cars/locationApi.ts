import { BRAND_CENTER_LIST, CAR_SEARCH_ELECTRIC_GRANTS_AREA, V7 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { failureAsValue } from '@/core/api/requestFailure';
import { withQuery } from '@/core/api/withQuery';

import type {
  CenterAreaRow,
  CenterDistrictRow,
  CenterList,
  CenterQuery,
  CenterRow,
  ElectricLocation,
} from './types';

/** One path answers for all three levels: the server lists the one below the last name it is given. */
const fetchLevel = <Row>({ id, type, city, district }: CenterQuery) =>
  failureAsValue(
    apiClient.get<MainApiEnvelope<CenterList<Row>>>(
      withQuery(`${V7}/${BRAND_CENTER_LIST}/${id}`, { center_type: type, area_1: city, area_2: district }),
    ),
  );

export const fetchCityData = ({ id, type }: CenterQuery) => fetchLevel<CenterAreaRow>({ id, type });

export const fetchDistrictData = ({ id, type, city }: CenterQuery) =>
  fetchLevel<CenterDistrictRow>({ id, type, city });

export const fetchCenterData = (query: CenterQuery) => fetchLevel<CenterRow>(query);

export const fetchElectricLocationList = () =>
  failureAsValue(apiClient.get<ElectricLocation[]>(`${V7}/${CAR_SEARCH_ELECTRIC_GRANTS_AREA}`));
