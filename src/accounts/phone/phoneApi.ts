import { API_ERRORS, ApiError } from '@/core/api/apiError';
import { REQUEST_AUTH_NUMBER, REQUEST_AUTHENTICATE, V7 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';

import type { AuthenticateRequest, AuthNumberRequest } from './authenticatePhoneSlice';

export const requestAuthNumber = (body: AuthNumberRequest) =>
  apiClient.post<MainApiEnvelope>(`${V7}/${REQUEST_AUTH_NUMBER}`, body);

/** Cancels the pending code. The server reads the phone number from a header. */
export const requestAgainPhoneNumber = (headers: { phone: string }) =>
  apiClient.delete<MainApiEnvelope>(`${V7}/${REQUEST_AUTH_NUMBER}`, { headers });

/**
 * Asks the server to verify the code that the user has received by SMS. An incomplete request is not sent, but rejects
 * with an `ApiError`.
 */
export async function requestAuthenticate(body: AuthenticateRequest) {
  const { phone, number } = body;
  // The code "0000" arrives here as the number 0, which is valid.
  const hasCode = !!number || number === 0;
  if (!phone || !hasCode) {
    throw new ApiError(API_ERRORS.ERROR_422_UNPROCESSABLE_ENTITY_REQUIRED);
  }
  if (typeof phone !== 'string' || typeof number !== 'number') {
    throw new ApiError(API_ERRORS.ERROR_422_UNPROCESSABLE_ENTITY_TYPE_ERROR);
  }
  return apiClient.post<MainApiEnvelope>(`${V7}/${REQUEST_AUTHENTICATE}`, body);
}
