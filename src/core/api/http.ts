import axios, {
  AxiosError,
  type AxiosInstance,
  type AxiosResponse,
  type InternalAxiosRequestConfig,
} from 'axios';
import { Platform } from 'react-native';

import {
  getCurrentEnv,
  getNewServerURL,
  getServerURL,
  orvikServerEnvData,
  urls,
} from '@/core/config/environment';
import { packageManifest } from '@/core/config/packageManifest';
import { expireSessionAction } from '@/core/session/authSlice';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { getStore } from '@/core/state/store';

import { NEED_AUTH_API } from './apiPaths';
import { bearer } from './bearer';

/** Reply body of the main API server. */
export type MainApiEnvelope<Data = unknown> = {
  data?: Data;
  message?: string;
  error_code?: number | null;
};

/** Reply body of the newer API server. */
export type NewApiEnvelope<Result = unknown> = {
  result?: Result;
  status?: number;
  error?: { code?: string | number; message?: string } | null;
};

const APP_VERSION = 'x-kvr-app-version';
const DEVICE_ID = 'x-orvik-device-id';
const DEVICE_CODE = 'x-orvik-device-code';
const SESSION_ID = 'x-orvik-session-id';

const createClient = (baseURL: string, timeout: number) =>
  axios.create({
    baseURL,
    timeout,
    // In "common", where the stored version replaces this one as soon as it is known.
    headers: { common: { [APP_VERSION]: packageManifest.version, 'x-kvr-os': Platform.OS } },
  });

/** Main API server. */
export const apiClient = createClient(urls.server, 10000);
/** Newer API server: paths that begin with "api/". */
export const newApiClient = createClient(getNewServerURL(), 15000);
/** Device and event service. */
export const orvikClient = createClient(urls.orvikServer, 10000);

export const needsMemberToken = (url = '') => NEED_AUTH_API.some((fragment) => url.includes(fragment));

function setMemberToken({ url, headers }: InternalAxiosRequestConfig): void {
  const { accessToken } = getStore().getState().auth;
  if (accessToken && needsMemberToken(url)) headers.set(bearer(accessToken));
}

const STORED_HEADERS: Record<string, string> = {
  [SHARED_KEYS.appVersion]: APP_VERSION,
  [SHARED_KEYS.deviceId]: DEVICE_ID,
  [SHARED_KEYS.deviceCode]: DEVICE_CODE,
};

/** The headers whose values are kept on the device, without those that have no value yet. */
async function readStoredHeaders(): Promise<Record<string, string>> {
  const stored = await storage.multiGet(Object.keys(STORED_HEADERS));
  return Object.fromEntries(stored.flatMap(([key, value]) => (value ? [[STORED_HEADERS[key], value]] : [])));
}

/** A device id in the defaults goes with every later request of the client. */
export function setDefaultDeviceId(client: AxiosInstance, deviceId: string): void {
  client.defaults.headers.common[DEVICE_ID] = deviceId;
}

export const getDefaultDeviceId = (client: AxiosInstance) => client.defaults.headers.common[DEVICE_ID];

apiClient.interceptors.request.use(async (request) => {
  request.baseURL = getServerURL();
  setMemberToken(request);
  const stored = await readStoredHeaders();
  request.headers.set(stored);
  if (stored[DEVICE_CODE]) apiClient.defaults.headers.common[DEVICE_CODE] = stored[DEVICE_CODE];
  return request;
});

newApiClient.interceptors.request.use(async (request) => {
  request.baseURL = getNewServerURL();
  setMemberToken(request);
  const stored = await readStoredHeaders();
  // This server is told the device id only together with the stored app version.
  if (!stored[APP_VERSION]) delete stored[DEVICE_ID];
  request.headers.set(stored);
  return request;
});

orvikClient.interceptors.request.use(async (request) => {
  request.baseURL = orvikServerEnvData[await getCurrentEnv()];
  const stored = await readStoredHeaders();
  request.headers.set(stored);
  // What the device service is told, the main server is told from then on.
  Object.assign(apiClient.defaults.headers.common, stored);

  const { sessionId } = getStore().getState().events;
  if (sessionId !== null) request.headers.set(SESSION_ID, sessionId);
  return request;
});

/** The token of the session in which each request was made. */
const madeWith = new WeakMap<object, string | null>();

let isUnasked = false;

export const isBackgroundRequest = () => isUnasked;

/** For a request that nobody has asked for: its 401 ends no session, and opens no login. `read` has to make it at once. */
export function asBackgroundRequest<Value>(read: () => Value): Value {
  const before = isUnasked;
  isUnasked = true;
  try {
    return read();
  } finally {
    isUnasked = before;
  }
}

// Requests leave a moment later, and the session may have ended by then. This is asked at once.
for (const client of [apiClient, newApiClient])
  client.interceptors.request.use(undefined, undefined, {
    runWhen: (request) => {
      if (!isUnasked) madeWith.set(request, getStore().getState().auth.accessToken);
      return false;
    },
  });

/**
 * A 401 ends the session everywhere, if it is still that of the request: one from before a login, or before the member
 * has closed it to go on as a guest, tells nothing of now. Nor does one for a sign-in: its screen answers it.
 */
function endSessionOn401(failure: unknown): Promise<never> {
  const { status, config } = (axios.isAxiosError(failure) && failure.response) || {};
  const { accessToken } = getStore().getState().auth;
  if (status === 401 && config && madeWith.get(config) === accessToken && !config.url?.includes('login')) {
    if (__DEV__ && accessToken && !config.headers.has('Authorization'))
      console.error(`${config.url} needs the member's token: its path is missing in NEED_AUTH_API.`);
    getStore().dispatch(expireSessionAction(config.url ?? ''));
  }
  return Promise.reject(failure);
}

/** A public Wi-Fi or a proxy answers with a page of its own, and with 200. The server was never reached. */
export function rejectHtmlReply(reply: AxiosResponse<unknown>) {
  if (typeof reply.data !== 'string' || !/^\s*</.test(reply.data)) return reply;
  throw new AxiosError('The reply is a web page.', AxiosError.ERR_NETWORK, reply.config);
}

apiClient.interceptors.response.use(rejectHtmlReply, endSessionOn401);
newApiClient.interceptors.response.use(rejectHtmlReply, endSessionOn401);
orvikClient.interceptors.response.use(rejectHtmlReply);
