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
export function joinComparedIds({ firstCompareId, secondCompareId }: ComparedIds): string | undefined {
  const ids = [firstCompareId, secondCompareId];
  return ids.every((id) => id && id !== '0') ? ids.map(toPathSegment).join('/') : undefined;
}

/** The path of the request. It is also the key under which the comparison is cached. */
export const getComparisonKey = (pairPath = '') => `${V7}/${CAR_COMPARE_CAR_ALL}/${pairPath}`;

/** Adds an empty object for each group of data that the server has left out. */
const addMissingDataGroups = (car: CarCompareSide): CarCompareSide => ({
  basic_info: car.basic_info,
  detail_info: car.detail_info ?? {},
  size_info: car.size_info ?? {},
  price_info: car.price_info ?? {},
  purchase_info: car.purchase_info ?? {},
  electric_car_info: car.electric_car_info ?? {},
  colors_info: car.colors_info ?? {},
  images_info: car.images_info ?? {},
  option_info: car.option_info ?? [],
});

/** Returns the two cars from the response of the server. Undefined if one of them is missing. */
export function readComparedPair(reply: ComparisonReply | null | undefined): ComparedPair | undefined {
  const { first_compare: first, second_compare: second } = reply?.data ?? {};
  if (!first?.basic_info || !second?.basic_info) return undefined;
  return [addMissingDataGroups(first), addMissingDataGroups(second)];
}
