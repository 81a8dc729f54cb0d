import { createAction } from '@reduxjs/toolkit';

import {
  COMMUNITY_HOME_CONTENTS,
  COMMUNITY_HOME_HOT,
  COMMUNITY_HOME_REVIEW,
  USER_COMMENTS,
  USER_COMMUNITY_NOTI_INFO,
  USER_CONTENTS,
  USER_LIKES,
  USER_NEWS_NOTI_INFO,
  USER_PROFILE_INFO,
} from '@/core/api/apiPaths';
import { queryClient } from '@/core/api/query';

import type { IdParam } from './types';

/** `deletedId` is a post that the lists must no longer show: it was deleted, or the user has reported it. */
export type PostChange = { deletedId?: IdParam };

/**
 * Dispatch this after the user has written, changed, deleted or reported a post. Also dispatch it after a comment, a
 * like or a vote, because lists show their numbers. All lists of posts then update: queries, the open cafe, search
 * results and hosted pages.
 */
export const postChangeAction = createAction<PostChange>('Posts/change');

/** The first part of the query keys of all queries that list posts or depend on them. */
const POST_LISTS = [
  USER_CONTENTS,
  USER_COMMENTS,
  USER_LIKES,
  USER_PROFILE_INFO,
  // Notifications contain the titles of posts.
  USER_COMMUNITY_NOTI_INFO,
  USER_NEWS_NOTI_INFO,
  COMMUNITY_HOME_CONTENTS,
  COMMUNITY_HOME_HOT,
  COMMUNITY_HOME_REVIEW,
  'cafeHotContentsPreivew',
  'noticeList',
  'car_ownerReview',
  'car_purchasingQuestion',
  'car_shortReview',
  'car_carIssue',
] as const;

/** Every query that lists posts needs one of these names. Others don't update after a `postChangeAction`. */
export type PostListQueryName = (typeof POST_LISTS)[number];

export function refreshPostLists(): void {
  for (const name of POST_LISTS) void queryClient.invalidateQueries({ queryKey: [name] });
}
