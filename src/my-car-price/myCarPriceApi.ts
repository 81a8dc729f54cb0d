import { CHECK_MY_CAR_DATA } from '@/core/api/apiPaths';
import { newApiClient, type NewApiEnvelope } from '@/core/api/http';

/** The inputs of the member's last lookup. */
export type MyCarPriceLastRequest = {
  licensePlate: string;
  /** In km. */
  driveDistance: number;
  /** The company of a lease or company car. */
  userName: string | null;
  isPrivately: boolean;
};

/** Rejects when the member has made no lookup yet. */
export const fetchMyCarPriceInCache = () =>
  newApiClient.get<NewApiEnvelope<MyCarPriceLastRequest | null> | null>(CHECK_MY_CAR_DATA);
