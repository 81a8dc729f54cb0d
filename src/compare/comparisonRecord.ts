import { CAR_COMPARE_CAR_ALL, V7 } from '@/core/api/apiPaths';
import type { MainApiEnvelope } from '@/core/api/http';
import { toPathSegment } from '@/core/api/urlParts';
import type { RouteParams } from '@/core/navigation/routeParams';

import type { CarCompareResult, CarCompareSide, ComparedPair } from './types';

export type ComparedIds = Partial<RouteParams['CarMatch']>;
export type ComparisonReply = Partial<MainApiEnvelope<Partial<CarCompareResult> | null>>;

/**
 * Returns the IDs of both cars in the form "1029/1361", for requests and shared addresses. Undefined if an ID is
 * missing.
 */
export function getPairPath({ firstCompareId, secondCompareId }: ComparedIds): string | undefined {
  const ids = [firstCompareId, secondCompareId];
  return ids.every((id) => id && id !== '0') ? ids.map(toPathSegment).join('/') : undefined;
}

/** The path of the request. It is also the key under which the comparison is cached. */
export const getComparisonKey = (pairPath = '') => `${V7}/${CAR_COMPARE_CAR_ALL}/${pairPath}`;

/** The server leaves out groups of data that would be empty. This adds an empty object for each of them. */
const fillMissingGroups = (side: CarCompareSide): CarCompareSide => ({
  basic_info: side.basic_info,
  detail_info: side.detail_info ?? {},
  size_info: side.size_info ?? {},
  price_info: side.price_info ?? {},
  purchase_info: side.purchase_info ?? {},
  electric_car_info: side.electric_car_info ?? {},
  colors_info: side.colors_info ?? {},
  images_info: side.images_info ?? {},
  option_info: side.option_info ?? [],
});

/** Returns the two cars from the response of the server. Undefined if one of them is missing. */
export function readComparedPair(reply: ComparisonReply | null | undefined): ComparedPair | undefined {
  const { first_compare: first, second_compare: second } = reply?.data ?? {};
  if (!first?.basic_info?.model || !second?.basic_info?.model) return undefined;
  return [fillMissingGroups(first), fillMissingGroups(second)];
}
