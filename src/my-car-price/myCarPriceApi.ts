import { CHECK_MY_CAR_DATA, MY_CAR_PRICE, SUBSCRIBE_MY_CAR_PRICE } from '@/core/api/apiPaths';
import { newApiClient, type NewApiEnvelope } from '@/core/api/http';
import { addQueryParams } from '@/core/api/urlParts';
import type { MyCarPriceForm } from '@/core/navigation/routeParams';

import type { MyCarPriceLastRequest, MyCarPriceRecord, PriceAlertSetting } from './types';

// All four requests resolve with the HTTP reply, and reject when they fail.

type Body<Result> = NewApiEnvelope<Result | null> | null;

/** The member's last lookup. Rejects when there was none. */
export const fetchMyCarPriceInCache = () => newApiClient.get<Body<MyCarPriceLastRequest>>(CHECK_MY_CAR_DATA);

/** The form that repeats the last lookup. Nothing for a reply that names no car. */
export function getLastLookupForm(
  reply: Awaited<ReturnType<typeof fetchMyCarPriceInCache>>,
): MyCarPriceForm | undefined {
  const last = reply.data?.result;
  if (reply.status !== 200 || !last?.licensePlate) return undefined;
  const { licensePlate, userName, isPrivately, driveDistance } = last;
  return { licensePlate, userName, isPrivately, distance: driveDistance };
}

/** Every grade that the car may be, with its prices. Without a mileage the server assumes the usual one. */
export const fetchMyCarPrice = (
  licensePlate: string,
  userName: string | null,
  driveDistance: number | string,
  isPrivately: boolean,
) =>
  newApiClient.get<Body<MyCarPriceRecord[]>>(
    addQueryParams(MY_CAR_PRICE, {
      isPrivately: String(isPrivately),
      userName: userName || undefined,
      driveDistance: driveDistance || undefined,
      licensePlate,
    }),
  );

export const fetchIsSubscribeCarValueChange = () =>
  newApiClient.get<Body<PriceAlertSetting>>(SUBSCRIBE_MY_CAR_PRICE);

export const toggleCarValueChangeSubscription = (on: boolean) =>
  newApiClient.patch<Body<PriceAlertSetting>>(SUBSCRIBE_MY_CAR_PRICE, { usedCarMarketPricePush: on });
