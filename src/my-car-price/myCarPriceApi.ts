import { CHECK_MY_CAR_DATA, MY_CAR_PRICE, SUBSCRIBE_MY_CAR_PRICE } from '@/core/api/apiPaths';
import { newApiClient, type NewApiEnvelope } from '@/core/api/http';
import { isYes } from '@/core/api/isYes';
import { addQueryParams } from '@/core/api/urlParts';
import type { MyCarPriceForm } from '@/core/navigation/routeParams';

import type { MyCarPriceLastRequest, MyCarPriceRecord, PriceAlertSetting } from './types';

/** The body of a reply. The functions below resolve with the whole reply, which also contains the HTTP status. */
type ReplyBody<Result> = NewApiEnvelope<Result | null> | null;

/** Fetches the inputs of the member's last lookup. If there was none, the server may refuse the request. */
export const fetchMyCarPriceInCache = () =>
  newApiClient.get<ReplyBody<MyCarPriceLastRequest>>(CHECK_MY_CAR_DATA);

/** Reads the inputs of the member's last lookup from the reply. Returns undefined if the reply contains no car. */
export function getLastLookupForm(
  reply: Awaited<ReturnType<typeof fetchMyCarPriceInCache>>,
): MyCarPriceForm | undefined {
  const lastRequest = reply.data?.result;
  if (reply.status !== 200 || !lastRequest?.licensePlate) return undefined;
  const { licensePlate, userName, isPrivately, driveDistance } = lastRequest;
  return { licensePlate, userName, isPrivately: isYes(isPrivately), distance: driveDistance };
}

/**
 * Looks up the prices of a car. The reply has one record for each grade that the car may have. Without a mileage, the
 * server assumes the usual one for the car's age.
 */
export const fetchMyCarPrice = (
  licensePlate: string,
  userName: string | null,
  driveDistance: number | string,
  isPrivately: boolean,
) =>
  newApiClient.get<ReplyBody<MyCarPriceRecord[]>>(
    addQueryParams(MY_CAR_PRICE, {
      isPrivately: String(isPrivately),
      userName: userName || undefined,
      driveDistance: driveDistance || undefined,
      licensePlate,
    }),
  );

export const fetchIsSubscribeCarValueChange = () =>
  newApiClient.get<ReplyBody<PriceAlertSetting>>(SUBSCRIBE_MY_CAR_PRICE);

export const toggleCarValueChangeSubscription = (on: boolean) =>
  newApiClient.patch<ReplyBody<PriceAlertSetting>>(SUBSCRIBE_MY_CAR_PRICE, { usedCarMarketPricePush: on });
