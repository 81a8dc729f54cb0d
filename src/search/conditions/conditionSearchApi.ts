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

async function fetchRecord<Data>(path: string, parameters: RequestParams): Promise<Data> {
  const data = await getData<Data | null>(addQueryParams(`${V7}/${path}`, parameters));
  if (!data) throw new Error('The reply has no record.');
  return data;
}

const toRequestParams = (key: FilterKey, query: RequestParams): RequestParams =>
  Object.fromEntries(
    getConditions(key).flatMap(({ kind, name, parameter }) =>
      kind === 'slider'
        ? [
            [`${parameter}_min`, query[`min${name}`]],
            [`${parameter}_max`, query[`max${name}`]],
          ]
        : [[parameter, query[name]]],
    ),
  );

/** Tells searches for different cars apart, whatever their order and page. */
export const getSearchKey = (query: ListingQuery) =>
  JSON.stringify({ ...query, order: undefined, pageNum: undefined });

/** Both searches begin and end with the same keys. */
async function fetchResultPage(
  path: string,
  paging: ListingQuery,
  { options, ...conditions }: RequestParams,
): Promise<SearchResultPage> {
  const page = await fetchRecord<SearchResultPage>(path, {
    page: paging.pageNum ?? 1,
    page_per_count: paging.itemsPerPage ?? MODELS_PER_PAGE,
    query_mode: paging.mode ?? 'all',
    ...conditions,
    state: paging.status,
    options,
    query_order: paging.order,
  });
  return { ...page, searchKey: getSearchKey(paging) };
}

export const fetchNonElectricSearchResultData = (query: ConditionSearchQuery) =>
  fetchResultPage(CAR_SEARCH_NORMAL, query, toRequestParams('nonElectricSearchData', query));

export function fetchElectricSearchResultData(query: ElectricConditionSearchQuery) {
  const { price_min, price_max, body_style, ...others } = toRequestParams('electricSearchData', query);
  return fetchResultPage(CAR_SEARCH_ELECTRIC, query, {
    area_1: query.city,
    area_2: query.division,
    price_min,
    price_max,
    body_style,
    fuel_type: query.fuelType,
    ...others,
  });
}

export const fetchSliderData = ({ mode }: { mode: 'normal' | 'electric' }) =>
  fetchRecord<SliderParams>(CAR_SEARCH_PARAMS, { mode });
