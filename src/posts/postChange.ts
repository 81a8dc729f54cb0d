import { createAction } from '@reduxjs/toolkit';

import {
  COMMUNITY_HOME_CONTENTS,
  COMMUNITY_HOME_HOT,
  COMMUNITY_HOME_REVIEW,
  USER_COMMENTS,
  USER_CONTENTS,
  USER_LIKES,
  USER_PROFILE_INFO,
} from '@/core/api/apiPaths';
import { queryClient } from '@/core/api/query';

import type { PostId } from './types';

export type PostChange = { deletedId?: PostId };

/**
 * The member has written, changed or deleted a post. Whoever did it says so with this one action, and every list that
 * may stand beneath the post or the editor follows: the queries, the open cafe, the searches, the hosted front page.
 */
export const postChangeAction = createAction<PostChange>('Posts/change');

const OWN_ACTIVITY = [USER_CONTENTS, USER_COMMENTS, USER_LIKES, USER_PROFILE_INFO] as const;

/** The first part of their keys. */
const POST_LISTS = [
  ...OWN_ACTIVITY,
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
export type PostList = (typeof POST_LISTS)[number];

function refresh(lists: readonly PostList[]): void {
  for (const name of lists) void queryClient.invalidateQueries({ queryKey: [name] });
}

/** A comment stands in the member's own lists only. */
export const refreshOwnActivity = () => refresh(OWN_ACTIVITY);

export const refreshPostLists = () => refresh(POST_LISTS);
