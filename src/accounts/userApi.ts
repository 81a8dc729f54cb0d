import axios from 'axios';

import type { CarListItem, SimilarCarItem } from '@/cars/list/types';
import {
  CAR,
  FIND_PASSWORD,
  GUEST_USER_INFO,
  SIMILAR_CARS,
  USER_CAR_INTEREST,
  USER_CAR_VIEW_GRADE,
  USER_FCM_TOKEN,
  USER_FIND_EMAIL,
  USER_INFO,
  USER_MARKETING_AGREE,
  USER_MODIFY_PASSWORD,
  USER_VERIFY_EMAIL,
  USER_VERIFY_PASSWORD,
  V7,
  V7_1,
} from '@/core/api/apiPaths';
import { createBearerHeader } from '@/core/api/bearerHeader';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { getRefusal } from '@/core/api/requestFailure';
import { getData, getList, getReplyData } from '@/core/api/requests';
import { addQueryParams } from '@/core/api/urlParts';
import { urls } from '@/core/config/environment';
import { getStore } from '@/core/state/store';
import type { TokenRegistration } from '@/integrations/firebase/firebaseService';

import { ACCEPT_UNAUTHORIZED } from './authApi';
import type { Gender } from './profileLabels';

export type UserInfo = {
  id_user: number;
  email: string | null;
  phone: string | null;
  name?: string | null;
  nickname: string | null;
  /** A date that begins with the year. */
  birth_date?: string | null;
  location?: string | null;
  buy_count?: number | null;
  gender?: Gender | null;
};

export type ProfileChange = {
  phone: string;
  name: string;
  nickname: string;
  birth_date?: string;
  location: string;
  buy_count: number | '';
  gender: Gender;
};

export type PasswordChange = { prev_password: string; new_password: string };

/** An account that belongs to a phone number. A member may have one for each platform. */
export type FoundAccount = { platform: string; email: string; createdAt: string };

/** A person who has requested consultations without an account. `sign` is the person's name. */
export type GuestUserInfo = { id_user_guest: number; phone: string; sign: string };

/** The cars are bookmarked ones if `type` is "BOOKMARK". For any other `type`, they are recently viewed ones. */
export type InterestedCarPreview = { type: string; list: CarListItem[] };

export const requestUserInfo = () => apiClient.get<MainApiEnvelope<UserInfo>>(`${V7}/${USER_INFO}`);

export const requestModifyUserInfo = (body: ProfileChange) => apiClient.put(`${V7}/${USER_INFO}`, body);

/**
 * Deletes the member's account. `isRepeated` is true if an earlier request got no answer. A 401 is no failure then: the
 * earlier request may have deleted the account, which also ends the session.
 */
export const requestDeleteAccount = (isRepeated: boolean) =>
  apiClient.delete(`${V7}/${USER_INFO}`, isRepeated ? ACCEPT_UNAUTHORIZED : undefined);

export const requestVerifyPassword = (body: { password: string }) =>
  apiClient.post(`${V7}/${USER_VERIFY_PASSWORD}`, body);

/** Asks the server if this is the member's password. */
export const isCurrentPassword = (password: string): Promise<boolean> =>
  requestVerifyPassword({ password }).then(
    () => true,
    (failure: unknown) => {
      if (getRefusal(failure)?.status === 400) return false;
      throw failure;
    },
  );

export const requestModifyPassword = (body: PasswordChange) =>
  apiClient.put(`${V7}/${USER_MODIFY_PASSWORD}`, body);

export const requestFindID = (body: { phone: string }) =>
  apiClient.post<MainApiEnvelope<{ email: string | null; platform: FoundAccount[] }>>(
    `${V7}/${USER_FIND_EMAIL}`,
    body,
  );

export const requestVerifyEmail = (body: { email: string }) =>
  apiClient.post(`${V7}/${USER_VERIFY_EMAIL}`, body);

/** Requests a temporary password by SMS. For guests, leave out the `email`. */
export const requestFindPassword = (body: { email?: string; phone: string }) =>
  apiClient.post(`${V7}/${FIND_PASSWORD}`, body);

/** Registers this device for push notifications. If a member is signed in, it is registered for that member. */
export const requestRegisterFcmToken = (registration: TokenRegistration) =>
  apiClient.post(`${V7}/${USER_FCM_TOKEN}`, registration);

export const requestMarketingAgree = (consent: object) =>
  apiClient.post(`${V7}/${USER_MARKETING_AGREE}`, consent);

export const requestMarketingAgreeInfo = () => apiClient.get(`${V7}/${USER_MARKETING_AGREE}`);

/**
 * Loads the data of the signed-in guest. This doesn't use `apiClient`, because that sends the member's token, and ends
 * the member's session after a 401.
 */
export async function requestGuestUserInfo() {
  const headers = createBearerHeader(getStore().getState().auth.guestAccessToken);
  const reply = await axios.get<MainApiEnvelope<{ guest_info: GuestUserInfo }>>(
    `${urls.server}${V7}/${GUEST_USER_INFO}`,
    { headers },
  );
  return getReplyData(reply);
}

export const fetchRecentlyViewedCarData = () =>
  getData<{ infos: CarListItem[] | null } | null>(`${V7}/${USER_CAR_VIEW_GRADE}`);

export const fetchInterestedCarPreviewData = () =>
  apiClient.get<{ interest: InterestedCarPreview | null } | null>(`${V7_1}/${USER_CAR_INTEREST}`);

export const fetchSimilarViewedCarData = (gradeId: number | string) =>
  getList<SimilarCarItem>(addQueryParams(`${V7_1}/${CAR}/${gradeId}/${SIMILAR_CARS}`, { type: 'price' }));
