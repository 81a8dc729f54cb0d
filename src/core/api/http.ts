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
import { createBearerHeader } from './bearerHeader';

/**
 * The HTTP clients of the three servers. Interceptors add the headers that every request needs: the app's version, the
 * device, and the member's token where `NEED_AUTH_API` asks for it. If the main or the newer server refuses a token
 * with a 401, the session is marked as expired, and `sessionSaga` opens the login.
 */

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

const createHttpClient = (baseURL: string, timeoutMs: number) =>
  axios.create({
    baseURL,
    timeout: timeoutMs,
    // The interceptors below replace this version by the stored one, which changes with each over-the-air update.
    headers: { common: { [APP_VERSION]: packageManifest.version, 'x-kvr-os': Platform.OS } },
  });

/** Main API server. */
export const apiClient = createHttpClient(urls.server, 10000);
/** Newer API server, for paths that begin with "api/". */
export const newApiClient = createHttpClient(getNewServerURL(), 15000);
/** Device and event service. */
export const orvikClient = createHttpClient(urls.orvikServer, 10000);

export const needsMemberToken = (url = '') => NEED_AUTH_API.some((fragment) => url.includes(fragment));

function setMemberToken({ url, headers }: InternalAxiosRequestConfig): void {
  const { accessToken } = getStore().getState().auth;
  if (accessToken && needsMemberToken(url)) headers.set(createBearerHeader(accessToken));
}

/** Headers whose values are stored on the device, by storage key. */
const HEADER_BY_STORAGE_KEY: Record<string, string> = {
  [SHARED_KEYS.appVersion]: APP_VERSION,
  [SHARED_KEYS.deviceId]: DEVICE_ID,
  [SHARED_KEYS.deviceCode]: DEVICE_CODE,
};

/** Reads the headers whose values are stored on the device. Leaves out those that have no stored value yet. */
async function readStoredHeaders(): Promise<Record<string, string>> {
  const storedEntries = await storage.multiGet(Object.keys(HEADER_BY_STORAGE_KEY));
  const headers: Record<string, string> = {};
  for (const [key, value] of storedEntries) {
    if (value) headers[HEADER_BY_STORAGE_KEY[key]!] = value;
  }
  return headers;
}

/** Sends the device ID with every later request of the client. */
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
  // The newer server gets the device ID only together with the app's stored version.
  if (!stored[APP_VERSION]) delete stored[DEVICE_ID];
  request.headers.set(stored);
  return request;
});

orvikClient.interceptors.request.use(async (request) => {
  request.baseURL = orvikServerEnvData[await getCurrentEnv()];
  const stored = await readStoredHeaders();
  request.headers.set(stored);
  // Also add these headers to all later requests to the main server, even if the storage is cleared meanwhile.
  Object.assign(apiClient.defaults.headers.common, stored);

  const { sessionId } = getStore().getState().events;
  if (sessionId !== null) request.headers.set(SESSION_ID, sessionId);
  return request;
});

/** For each request, the member's token at the time when the request was made. Background requests are missing. */
const tokenAtRequest = new WeakMap<object, string | null>();

let isMakingBackgroundRequest = false;

/** True while `sendAsBackgroundRequest` makes a request. */
export const isBackgroundRequest = () => isMakingBackgroundRequest;

/**
 * Makes a request that the user has not asked for, such as an automatic refetch. If the server refuses it with a 401,
 * no login opens. `send` must make the request at once, not after an `await`.
 */
export function sendAsBackgroundRequest<Value>(send: () => Value): Value {
  const previousValue = isMakingBackgroundRequest; // `send` may call this function again.
  isMakingBackgroundRequest = true;
  try {
    return send();
  } finally {
    isMakingBackgroundRequest = previousValue;
  }
}

// Stores the token of each request. This can't be done in an interceptor, because interceptors run a moment later, when
// the session may have changed. Axios calls `runWhen` at once.
for (const client of [apiClient, newApiClient])
  client.interceptors.request.use(undefined, undefined, {
    runWhen: (request) => {
      // Without a stored token, a 401 opens no login: see `expireSessionOn401`.
      if (!isMakingBackgroundRequest) tokenAtRequest.set(request, getStore().getState().auth.accessToken);
      return false; // Tells Axios that there is no interceptor to run.
    },
  });

/** If the server has refused a request with a 401, this marks the session as expired, so that the login opens. */
function expireSessionOn401(failure: unknown): Promise<never> {
  const response = axios.isAxiosError(failure) ? failure.response : undefined;
  if (response?.status !== 401) return Promise.reject(failure);

  const { config } = response;
  const { accessToken } = getStore().getState().auth;
  // False if the user has signed in or out since the request. Also false for background requests, which must not open
  // the login: `tokenAtRequest` doesn't contain them.
  const isOfCurrentSession = tokenAtRequest.get(config) === accessToken;
  // If a sign-in is refused, the login is open already, and shows the error itself.
  const isSignIn = config.url?.includes('login');
  if (isOfCurrentSession && !isSignIn) {
    const lacksToken = accessToken && !config.headers.has('Authorization');
    if (__DEV__ && lacksToken)
      console.error(`${config.url} needs the member's token: its path is missing in NEED_AUTH_API.`);
    getStore().dispatch(expireSessionAction(config.url ?? ''));
  }
  return Promise.reject(failure);
}

/** Throws a network error if the reply is a web page. Public Wi-Fi may send its login page in place of the server. */
export function rejectHtmlReply(reply: AxiosResponse<unknown>) {
  const isHtml = typeof reply.data === 'string' && /^\s*</.test(reply.data);
  if (!isHtml) return reply;
  throw new AxiosError('The reply is a web page.', AxiosError.ERR_NETWORK, reply.config);
}

apiClient.interceptors.response.use(rejectHtmlReply, expireSessionOn401);
newApiClient.interceptors.response.use(rejectHtmlReply, expireSessionOn401);
orvikClient.interceptors.response.use(rejectHtmlReply);
