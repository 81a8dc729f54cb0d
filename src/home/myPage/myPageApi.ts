import {
  BUY_REQUEST_CHAT_NOTI_INFO,
  MY_PAGE_NEWS_READ_CHECK,
  MY_PAGE_POST_READ_CHECK,
  USER_COMMENTS,
  USER_COMMUNITY_NOTI_INFO,
  USER_CONTENTS,
  USER_LIKES,
  USER_NEWS_NOTI_INFO,
  USER_PROFILE_INFO,
  V7,
  V7_1,
} from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { getReplyData, getData } from '@/core/api/requests';
import { toPathSegment, addQueryParams } from '@/core/api/urlParts';

import type {
  ActivityPage,
  BuyRequestNotificationCount,
  CommunityNotificationPage,
  LikedPost,
  OwnComment,
  OwnPost,
  SystemNotificationPage,
  UserProfileSummary,
} from './types';

export const NOTIFICATIONS_PER_PAGE = 30;

const get = <Data>(path: string) => getData<Data | null>(`${V7}/${path}`);

const addPageParams = (path: string, page: number) =>
  addQueryParams(path, { page, page_per_count: NOTIFICATIONS_PER_PAGE });

export const fetchMyPageData = (userId: number | null) =>
  get<UserProfileSummary>(`${USER_PROFILE_INFO}/${toPathSegment(userId)}`);

export const fetchMyPageCommunityNotiData = (page = 1) =>
  get<CommunityNotificationPage>(addPageParams(USER_COMMUNITY_NOTI_INFO, page));

export const fetchMyPageNewsData = (page = 1) =>
  get<SystemNotificationPage>(addPageParams(USER_NEWS_NOTI_INFO, page));

const markAsRead = <Data>(path: string, id: number) =>
  apiClient
    .post<MainApiEnvelope<Data | null> | null>(`${V7}/${path}/${toPathSegment(id)}`, undefined, {
      headers: { 'Content-type': 'application/json' },
      // The request has no body. If the body were undefined, axios would remove the header above.
      transformRequest: () => null,
    })
    .then(({ data }) => data);

/** Marks a community notification as read. */
export const fetchMyPagePostReadRequest = (id: number) =>
  markAsRead<{ id_notification: number }>(MY_PAGE_POST_READ_CHECK, id);

/** Marks a news notification as read. */
export const requestMyPagePostReadRequest = (id: number) =>
  markAsRead<{ id_noti: number }>(MY_PAGE_NEWS_READ_CHECK, id);

export const fetchBuyRequestChatNotification = () =>
  get<BuyRequestNotificationCount>(addQueryParams(BUY_REQUEST_CHAT_NOTI_INFO, { type: 'all' }));

export const fetchBuyRequestChatNotificationRequest = async (type: string) =>
  getReplyData(await apiClient.post<MainApiEnvelope>(`${V7}/${BUY_REQUEST_CHAT_NOTI_INFO}`, { type }));

export type ActivityReply<Item> = MainApiEnvelope<ActivityPage<Item> | null> | null;

const createActivityFetcher =
  <Item>(path: string) =>
  async (page = 1) =>
    (await apiClient.get<ActivityReply<Item>>(addQueryParams(`${V7_1}/${path}`, { page }))).data;

export const fetchMyContents = createActivityFetcher<OwnPost>(USER_CONTENTS);
export const fetchMyComments = createActivityFetcher<OwnComment>(USER_COMMENTS);
export const fetchMyLikes = createActivityFetcher<LikedPost>(USER_LIKES);
