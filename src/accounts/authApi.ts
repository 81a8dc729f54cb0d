// Every request here rejects on a failure: what the user then sees is its caller's matter.
// `fetchUserInfo` stands in `core/session`, since the hosted pages need it too.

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

/** For what ends a session that may have ended already. Then a 401 is an answer too, and opens no login. */
export const ACCEPT_UNAUTHORIZED = {
  validateStatus: (status: number) => (status >= 200 && status < 300) || status === 401,
};

export const requestLogOut = () =>
  apiClient.post<MainApiEnvelope>(`${V7}/${LOGOUT}`, undefined, ACCEPT_UNAUTHORIZED);

export const requestGuestLogin = (body: { phone: string; password: string }) =>
  post<{ access_token: string }>(GUEST_LOGIN, body);

/** Resolves when the address or the nickname is free; status 409 says that it is taken. */
export const requestCheckDuplicateUser = (body: { email: string } | { nickname: string }) =>
  post(CHECK_DUPLICATE_USER, body);

/** Finds the guest account of a phone number. */
export const reqeustCheckGuest = (body: { phone: string }) =>
  post<{ id_user_guest: number | null }>(CHECK_GUEST, body);

/** An incomplete record is not sent: the rejection is then an `ApiError`, which has no reply. */
export async function requestSignUp(record: SignUpRecord) {
  validateSignUpRecord(record);
  return post<{ is_referral_sign_up: boolean }>(SIGN_UP, record);
}

export const requestBlockUser = (idUser: number) =>
  apiClient.post<MainApiEnvelope>(`${V7_2}/${USER_BLOCK}`, { id_user: idUser });

// The sign-on server takes query values and form bodies as they are, without percent-encoding. Only status 200
// carries an answer.

const ANSWERED = { validateStatus: (status: number) => status === 200 };
const AS_FORM = { ...ANSWERED, headers: { 'Content-Type': 'application/x-www-form-urlencoded' } };

const get = <Result>(url: string) => newApiClient.get<NewApiEnvelope<Result>>(url, ANSWERED);

/** Exchanges the one-time token of a sign-in that was made in a browser. */
export const fetchSocialUserInfo = (token: string) => get<LoginRecord>(`${SOCIAL_LOGIN}?nonce=${token}`);

/** Tells the server, through the platform, where a social sign-on was started. */
export const formatSsoState = (origin: string, from: string, deviceId: string | null, tail: string) =>
  `${origin}_${from}_${deviceId ?? 'null'}_${tail}`;

export const fetchKakaoLogin = (kakaoToken: string, ...state: Parameters<typeof formatSsoState>) =>
  newApiClient.get<SsoLoginResponse>(
    `${KAKAO_LOGIN}?token=${kakaoToken}&state=${formatSsoState(...state)}`,
    ANSWERED,
  );

export const fetchSSONonce = () => get<string>(SSO_NONCE);

export const requestAppleLogin = (bodyText: string, nonce: string) =>
  newApiClient.post<SsoLoginResponse>(`${SSO_APPLE_APP}?nonce=${nonce}`, bodyText, AS_FORM);

export const requestSocialLoginSync = (bodyText: string) =>
  newApiClient.post<NewApiEnvelope<LoginRecord>>(SSO_SYNC, bodyText, AS_FORM);

export const requestSocialLoginUnlink = (idUser: number | null, platform: SocialPlatform) =>
  newApiClient.delete<NewApiEnvelope>(`${SSO_UNLINK}?idUser=${idUser}&platform=${platform}`);

export const fetchSocialSyncState = (idUser: number | null) =>
  get<{ platformList: LinkedPlatform[] }>(`${SSO_SYNC_STATE}?idUser=${idUser}`);

export const fetchSocialSyncAccount = (idUser: number | null) =>
  get<{ email: string; platform: SignInPlatform }>(`${SSO_SYNC_ACCOUNT}?idUser=${idUser}`);
