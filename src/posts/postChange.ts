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

/** A post that its reader has reported is gone for him like a deleted one. */
export type PostChange = { deletedId?: IdParam };

/**
 * The member has written, changed, deleted or reported a post, or done what its row counts: a comment, a like, a vote.
 * Whoever did it says so with this one action, and every list that may stand beneath the post or the editor follows: the
 * queries, the open cafe, the searches, the hosted front page.
 */
export const postChangeAction = createAction<PostChange>('Posts/change');

/** The first part of their keys. */
const POST_LISTS = [
  USER_CONTENTS,
  USER_COMMENTS,
  USER_LIKES,
  USER_PROFILE_INFO,
  // The notices quote titles.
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

/** A query that lists posts has one of these names, or it would not follow. */
export type PostListQueryName = (typeof POST_LISTS)[number];

export function refreshPostLists(): void {
  for (const name of POST_LISTS) void queryClient.invalidateQueries({ queryKey: [name] });
}
