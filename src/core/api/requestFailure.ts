import axios, { AxiosError, type AxiosResponse } from 'axios';

import { ApiError } from './apiError';

/** What a refusal of the main API server says. */
export type Refusal = { status: number; data?: { message?: string; error_code?: number | null } };

/** A failure as the store keeps it. */
export type RequestFailure = { message: string; response?: Refusal };

/**
 * The server's answer to a failed request; nothing after a time-out or without a network. The app itself refuses an
 * incomplete request, without a word.
 */
export function getRefusal(failure: unknown): Refusal | undefined {
  if (failure instanceof ApiError) return { status: failure.status };
  if (!axios.isAxiosError<Refusal['data']>(failure) || !failure.response) return undefined;
  const { status, data } = failure.response;
  return { status, data };
}

/** For a server that refuses with a success status: fails as its other refusals do. */
export const createRefusalError = (reply: AxiosResponse, status = reply.status) =>
  new AxiosError('The request was refused.', AxiosError.ERR_BAD_RESPONSE, reply.config, reply.request, {
    ...reply,
    status,
  });

/** The client's error holds the whole request, with passwords and tokens. This copy holds none of it. */
export function toRequestFailure(failure: unknown): RequestFailure {
  const response = getRefusal(failure);
  return {
    message: failure instanceof Error ? failure.message : String(failure),
    ...(response && { response }),
  };
}
