import { CAR_COMPARE_CAR_ALL, V7 } from '@/core/api/apiPaths';
import type { MainApiEnvelope } from '@/core/api/http';
import { toPathSegment } from '@/core/api/urlParts';
import type { RouteParams } from '@/core/navigation/routeParams';

import type { CarCompareResult, CarCompareSide, ComparedPair } from './types';

export type ComparedIds = Partial<RouteParams['CarMatch']>;
export type ComparisonReply = Partial<MainApiEnvelope<Partial<CarCompareResult> | null>>;

/** "1029/1361", as it ends the request's path and the shared address. Nothing unless both ids are there. */
export function pairPathOf({ firstCompareId, secondCompareId }: ComparedIds): string | undefined {
  const ids = [firstCompareId, secondCompareId];
  return ids.every((id) => id && id !== '0') ? ids.map(toPathSegment).join('/') : undefined;
}

/** The request's path, which is also the key of its cache entry. */
export const comparisonKeyOf = (pairPath = '') => `${V7}/${CAR_COMPARE_CAR_ALL}/${pairPath}`;

const withEveryGroup = (side: CarCompareSide): CarCompareSide => ({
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

/** Both cars of a reply, or nothing: half a comparison is none. */
export function pairOf(reply: ComparisonReply | null | undefined): ComparedPair | undefined {
  const { first_compare: first, second_compare: second } = reply?.data ?? {};
  if (!first?.basic_info?.model || !second?.basic_info?.model) return undefined;
  return [withEveryGroup(first), withEveryGroup(second)];
}
