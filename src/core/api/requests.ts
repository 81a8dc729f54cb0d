import type { AxiosRequestConfig } from 'axios';

import { apiClient, newApiClient, type MainApiEnvelope, type NewApiEnvelope } from './http';

/** Returns the `data` of a reply from the main API server. Throws if it is missing. */
export function getReplyData<Data>(reply: { data: { data?: Data } | null }): Data {
  const data = reply.data?.data;
  if (data === undefined) throw new Error('The reply has no data.');
  return data;
}

/**
 * Returns the list that a reply contains. The server may send null instead of an empty list. Throws if there is anything
 * else in its place. Without this check, the error would come when the list renders.
 */
export function requireList<Row>(received: Row[] | null | undefined): Row[] {
  if (received === null) return [];
  if (!Array.isArray(received)) throw new Error('The reply has no list.');
  return received;
}

/** Sends a GET request to the main API server. Rejects if the request fails or its reply has no `data`. */
export const getData = async <Data>(path: string, config?: AxiosRequestConfig) =>
  getReplyData(await apiClient.get<MainApiEnvelope<Data>>(path, config));

/** Like `getData`, for a reply whose `data` is a list. */
export const getList = async <Row>(path: string, config?: AxiosRequestConfig) =>
  requireList(await getData<Row[] | null>(path, config));

/** For the few GET requests to the main API server whose reply is only a list, without the usual `data` around it. */
export const getBareList = async <Row>(path: string) =>
  requireList((await apiClient.get<Row[] | null>(path)).data);

/** Sends a GET request to the newer API server. Rejects if the request fails or its reply has no `result`. */
export async function fetchNewApiResult<Result>(path: string, config?: AxiosRequestConfig): Promise<Result> {
  const reply = await newApiClient.get<NewApiEnvelope<Result> | null>(path, config);
  const result = reply.data?.result;
  if (result === undefined || result === null) throw new Error('The reply has no result.');
  return result;
}
