import axios from 'axios';

import { GET_ESTIMATE_LIST, GET_GUEST_ESTIMATE_LIST, V7_1 } from '@/core/api/apiPaths';
import { createBearerHeader } from '@/core/api/bearerHeader';
import { apiClient, rejectHtmlReply, type MainApiEnvelope } from '@/core/api/http';
import { getCurrentEnv, urls } from '@/core/config/environment';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { getStore } from '@/core/state/store';
import { isEmpty } from '@/core/utils';

import type { ConsultingSubmitRequest, EstimateRequestGroup } from './types';
import { getServerName } from '../calculator/calculatorClient';

/** `page_index` is the number of the next page, or -1 if this is the last page. */
type EstimatePage = (MainApiEnvelope<EstimateRequestGroup[]> & { page_index?: number }) | null;

/** Returns no header if there is no token. Hosted pages may send the text "undefined" instead of a token. */
const createAuthHeader = (token: string | null | undefined) =>
  !token || isEmpty(token) ? {} : createBearerHeader(token);

export const requestEstimateList = (page: number) =>
  apiClient.get<EstimatePage>(`${V7_1}/${GET_ESTIMATE_LIST}/${page}`);

export const requestGuestEstimateList = (page: number) =>
  apiClient.get<EstimatePage>(`${V7_1}/${GET_GUEST_ESTIMATE_LIST}/${page}`, {
    headers: createAuthHeader(getStore().getState().auth.guestAccessToken),
  });

/** Requests a consultation. Uses plain `axios`, because `apiClient` would open the login after a 401. */
export async function requestConsultingSubmitV7(body: Omit<ConsultingSubmitRequest, 'server'>) {
  const deviceId = await storage.getItem(SHARED_KEYS.deviceId);
  const environment = await getCurrentEnv();
  const { accessToken } = getStore().getState().auth;
  const reply = await axios.post<unknown>(
    `${urls.ll[environment]}/api/ll/v7-compatible-buy-multiple-request`,
    { ...body, server: getServerName(environment) } satisfies ConsultingSubmitRequest,
    { headers: { ...createAuthHeader(accessToken), ...(deviceId && { 'x-orvik-device-id': deviceId }) } },
  );
  return rejectHtmlReply(reply);
}
