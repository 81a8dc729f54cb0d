import type { AxiosRequestConfig } from 'axios';

import { apiClient, newApiClient, type MainApiEnvelope, type NewApiEnvelope } from './http';

/** The `data` member of the main API server's reply. */
export function getReplyData<Data>(reply: { data: { data?: Data } | null }): Data {
  const data = reply.data?.data;
  if (data === undefined) throw new Error('The reply has no data.');
  return data;
}

/** For rows that are rendered without a look at them first. Throws when anything but a list has come. */
export function requireList<Row>(received: Row[]): Row[] {
  if (!Array.isArray(received)) throw new Error('The reply has no list.');
  return received;
}

/** Reads from the main API server. Rejects when the request fails or its reply has no `data`. */
export const getData = async <Data>(path: string, config?: AxiosRequestConfig) =>
  getReplyData(await apiClient.get<MainApiEnvelope<Data>>(path, config));

/** Reads a reply of the main API server that is a list without an envelope. */
export const getBareList = async <Row>(path: string) => requireList((await apiClient.get<Row[]>(path)).data);

/** Reads from the newer API server. Rejects when the request fails or its reply has no `result`. */
export async function getResult<Result>(path: string, config?: AxiosRequestConfig): Promise<Result> {
  const reply = await newApiClient.get<NewApiEnvelope<Result> | null>(path, config);
  const result = reply.data?.result;
  if (result === undefined || result === null) throw new Error('The reply has no result.');
  return result;
}
