import type { AxiosRequestConfig } from 'axios';

import { apiClient, newApiClient, type MainApiEnvelope, type NewApiEnvelope } from './http';

/** The `data` member of the main API server's reply. A failure that came as a value is thrown here. */
export function dataOf<Data>(reply: { data?: { data?: Data } }): Data {
  if (reply instanceof Error) throw reply;
  const data = reply.data?.data;
  if (data === undefined) throw new Error('The reply has no data.');
  return data;
}

/** A reply whose body is a list. A failure, or a body of another kind such as an error page, gives nothing. */
export const bareListOf = <Row>({ data }: { data?: Row[] }) => (Array.isArray(data) ? data : undefined);

/** Reads from the main API server. Rejects when the request fails or its reply has no `data`. */
export const getData = async <Data>(path: string, config?: AxiosRequestConfig) =>
  dataOf(await apiClient.get<MainApiEnvelope<Data>>(path, config));

/** Reads from the newer API server. Rejects when the request fails or its reply has no `result`. */
export async function getResult<Result>(path: string, config?: AxiosRequestConfig): Promise<Result> {
  const reply = await newApiClient.get<NewApiEnvelope<Result> | null>(path, config);
  const result = reply.data?.result;
  if (result === undefined || result === null) throw new Error('The reply has no result.');
  return result;
}
