// The requests for login, logout, sign-up and linked accounts. If a request fails, the caller informs the user.

import {
  CHECK_DUPLICATE_USER,
  CHECK_GUEST,
  GUEST_LOGIN,
  KAKAO_LOGIN,
  LOGIN,
  LOGOUT,
  SIGN_UP,
  SOCIAL_LOGIN,
  SSO_APPLE_APP,
  SSO_NONCE,
  SSO_SYNC,
  SSO_SYNC_ACCOUNT,
  SSO_SYNC_STATE,
  SSO_UNLINK,
  USER_BLOCK,
  V7,
  V7_2,
} from '@/core/api/apiPaths';
import { apiClient, newApiClient, type MainApiEnvelope, type NewApiEnvelope } from '@/core/api/http';

import type {
  LinkedPlatform,
  LoginRecord,
  SignInPlatform,
  SignUpRecord,
  SocialPlatform,
  SsoLoginResponse,
} from './types';
import { validateSignUpRecord } from './validateSignUpRecord';

const post = <Data>(path: string, body?: object) =>
  apiClient.post<MainApiEnvelope<Data>>(`${V7}/${path}`, body);

export const requestLogin = (body: { email: string; password: string; sns_type: number }) =>
  post<LoginRecord>(LOGIN, body);

/**
 * Options for requests that end a session. A 401 says that the session has already ended. For these requests, that is a
 * success, and must not open the login.
 */
export const ACCEPT_UNAUTHORIZED = {
  validateStatus: (status: number) => (status >= 200 && status < 300) || status === 401,
};

export const requestLogOut = () =>
  apiClient.post<MainApiEnvelope>(`${V7}/${LOGOUT}`, undefined, ACCEPT_UNAUTHORIZED);

export const requestGuestLogin = (body: { phone: string; password: string }) =>
  post<{ access_token: string }>(GUEST_LOGIN, body);

/** Resolves if nobody has this address or nickname yet. Rejects with the status 409 if it is taken. */
export const requestCheckDuplicateUser = (body: { email: string } | { nickname: string }) =>
  post(CHECK_DUPLICATE_USER, body);

/** Returns the ID of the guest who has requested consultations with this phone number, or null. */
export const reqeustCheckGuest = (body: { phone: string }) =>
  post<{ id_user_guest: number | null }>(CHECK_GUEST, body);

/** Creates a member. An incomplete record is not sent, but rejects with an `ApiError`. */
export async function requestSignUp(record: SignUpRecord) {
  validateSignUpRecord(record);
  return post<{ is_referral_sign_up: boolean }>(SIGN_UP, record);
}

export const requestBlockUser = (idUser: number) =>
  apiClient.post<MainApiEnvelope>(`${V7_2}/${USER_BLOCK}`, { id_user: idUser });

// The requests below go to the server for social logins. It expects query values and form bodies without
// percent-encoding. All statuses except 200 are failures.

const ACCEPT_ONLY_200 = { validateStatus: (status: number) => status === 200 };
const FORM_OPTIONS = { ...ACCEPT_ONLY_200, headers: { 'Content-Type': 'application/x-www-form-urlencoded' } };

const get = <Result>(url: string) => newApiClient.get<NewApiEnvelope<Result>>(url, ACCEPT_ONLY_200);

/** Returns the session for a one-time token. The app gets this token after a login in a browser. */
export const fetchSocialUserInfo = (token: string) => get<LoginRecord>(`${SOCIAL_LOGIN}?nonce=${token}`);

/** Formats the `state` that a social login sends along. It tells the server where the user has started the login. */
export const formatSsoState = (origin: string, from: string, deviceId: string | null, suffix: string) =>
  `${origin}_${from}_${deviceId ?? 'null'}_${suffix}`;

export const fetchKakaoLogin = (kakaoToken: string, ...state: Parameters<typeof formatSsoState>) =>
  newApiClient.get<SsoLoginResponse>(
    `${KAKAO_LOGIN}?token=${kakaoToken}&state=${formatSsoState(...state)}`,
    ACCEPT_ONLY_200,
  );

export const fetchSSONonce = () => get<string>(SSO_NONCE);

export const requestAppleLogin = (bodyText: string, nonce: string) =>
  newApiClient.post<SsoLoginResponse>(`${SSO_APPLE_APP}?nonce=${nonce}`, bodyText, FORM_OPTIONS);

export const requestSocialLoginSync = (bodyText: string) =>
  newApiClient.post<NewApiEnvelope<LoginRecord>>(SSO_SYNC, bodyText, FORM_OPTIONS);

export const requestSocialLoginUnlink = (idUser: number | null, platform: SocialPlatform) =>
  newApiClient.delete<NewApiEnvelope>(`${SSO_UNLINK}?idUser=${idUser}&platform=${platform}`);

export const fetchSocialSyncState = (idUser: number | null) =>
  get<{ platformList: LinkedPlatform[] }>(`${SSO_SYNC_STATE}?idUser=${idUser}`);

export const fetchSocialSyncAccount = (idUser: number | null) =>
  get<{ email: string; platform: SignInPlatform }>(`${SSO_SYNC_ACCOUNT}?idUser=${idUser}`);
