import axios from 'axios';

import { GET_ESTIMATE_LIST, GET_GUEST_ESTIMATE_LIST, V7_1 } from '@/core/api/apiPaths';
import { bearer } from '@/core/api/bearer';
import { apiClient, rejectHtmlReply, type MainApiEnvelope } from '@/core/api/http';
import { getCurrentEnv, urls } from '@/core/config/environment';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { getStore } from '@/core/state/store';
import { isEmpty } from '@/core/utils';

import type { ConsultingSubmitRequest, EstimateRequestGroup } from './types';
import { getServerName } from '../calculator/calculatorClient';

/** `page_index` is the page to ask for next, -1 after the last. */
type EstimatePage = (MainApiEnvelope<EstimateRequestGroup[]> & { page_index?: number }) | null;

/** A hosted page may hand over the text "undefined" for no token. */
const bearerIfAny = (token: string | null | undefined) => (!token || isEmpty(token) ? {} : bearer(token));

export const requestEstimateList = (page: number) =>
  apiClient.get<EstimatePage>(`${V7_1}/${GET_ESTIMATE_LIST}/${page}`);

export const requestGuestEstimateList = (page: number) =>
  apiClient.get<EstimatePage>(`${V7_1}/${GET_GUEST_ESTIMATE_LIST}/${page}`, {
    headers: bearerIfAny(getStore().getState().auth.guestAccessToken),
  });

/** The consultation service gets none of the app's common headers, and its 401 ends no session. */
export async function requestConsultingSubmitV7(body: Omit<ConsultingSubmitRequest, 'server'>) {
  const deviceId = await storage.getItem(SHARED_KEYS.deviceId);
  const environment = await getCurrentEnv();
  const { accessToken } = getStore().getState().auth;
  const reply = await axios.post<unknown>(
    `${urls.ll[environment]}/api/ll/v7-compatible-buy-multiple-request`,
    { ...body, server: getServerName(environment) } satisfies ConsultingSubmitRequest,
    { headers: { ...bearerIfAny(accessToken), ...(deviceId && { 'x-orvik-device-id': deviceId }) } },
  );
  return rejectHtmlReply(reply);
}
