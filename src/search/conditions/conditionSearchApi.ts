import { CAR_SEARCH_ELECTRIC, CAR_SEARCH_NORMAL, CAR_SEARCH_PARAMS, V7 } from '@/core/api/apiPaths';
import { getData } from '@/core/api/requests';
import { addQueryParams } from '@/core/api/urlParts';

import { getConditions } from './getConditions';
import type {
  ConditionSearchQuery,
  ElectricConditionSearchQuery,
  FilterKey,
  ListingQuery,
  SearchResultPage,
  SliderParams,
} from './types';

export const MODELS_PER_PAGE = 50;

type RequestParams = Record<string, string | number | undefined>;

/** Sends a request, and returns the data of the response. Throws an error if the response has no data. */
async function fetchDataOrThrow<Data>(path: string, params: RequestParams): Promise<Data> {
  const data = await getData<Data | null>(addQueryParams(`${V7}/${path}`, params));
  if (!data) throw new Error('The reply has no record.');
  return data;
}

/** Converts the conditions of a query to the parameters of a request. */
function toRequestParams(filterKey: FilterKey, query: RequestParams): RequestParams {
  const params: RequestParams = {};
  for (const { kind, name, parameter } of getConditions(filterKey)) {
    if (kind === 'slider') {
      // For example, `minPrice` becomes `price_min`.
      params[`${parameter}_min`] = query[`min${name}`];
      params[`${parameter}_max`] = query[`max${name}`];
    } else {
      params[parameter] = query[name];
    }
  }
  return params;
}

/** Returns a text that identifies the conditions of a query. The sort order and the page are not part of it. */
export const getSearchKey = (query: ListingQuery): string =>
  JSON.stringify({ ...query, order: undefined, pageNum: undefined });

/** Requests one page of results. */
async function fetchResultPage(
  path: string,
  query: ListingQuery,
  conditionParams: RequestParams,
): Promise<SearchResultPage> {
  const { options, ...otherConditions } = conditionParams;
  // The address contains the parameters in this order.
  const page = await fetchDataOrThrow<SearchResultPage>(path, {
    page: query.pageNum ?? 1,
    page_per_count: query.itemsPerPage ?? MODELS_PER_PAGE,
    query_mode: query.mode ?? 'all',
    ...otherConditions,
    state: query.status,
    options,
    query_order: query.order,
  });
  // With this key, a screen recognises whether the results belong to its own search.
  return { ...page, searchKey: getSearchKey(query) };
}

export const fetchNonElectricSearchResultData = (query: ConditionSearchQuery) =>
  fetchResultPage(CAR_SEARCH_NORMAL, query, toRequestParams('nonElectricSearchData', query));

/** Requests the electric cars that match a query. */
export function fetchElectricSearchResultData(query: ElectricConditionSearchQuery) {
  const { price_min, price_max, body_style, ...otherConditions } = toRequestParams(
    'electricSearchData',
    query,
  );
  // The address contains the parameters in this order.
  return fetchResultPage(CAR_SEARCH_ELECTRIC, query, {
    area_1: query.city,
    area_2: query.division,
    price_min,
    price_max,
    body_style,
    // The filter for electric cars has no condition for the fuel, but a query can contain one.
    fuel_type: query.fuelType,
    ...otherConditions,
  });
}

/** Fetches the lowest and the highest value of each slider. */
export const fetchSliderData = ({ mode }: { mode: 'normal' | 'electric' }) =>
  fetchDataOrThrow<SliderParams>(CAR_SEARCH_PARAMS, { mode });
