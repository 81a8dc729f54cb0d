import { shallowEqual } from 'react-redux';

import { isWeb } from '@/core/config/platformFlags';
import { getStore, type RootState } from '@/core/state/store';
import { fetchCafePosts } from '@/posts/communitySearchSaga';
import {
  handleForumDetailListLoadAction,
  handleForumDetailListSuccessAction,
} from '@/posts/communitySearchSlice';
import type { IdParam } from '@/posts/types';

import { fetchCafe, fetchForumNoticeData } from './forumApi';
import {
  handleForumInfoDataLoadAction,
  handleForumInfoDataSuccessAction,
  handleForumNoticeDataLoadAction,
  handleForumNoticeDataSuccessAction,
} from './forumSlice';
import { BOOKMARK_STATUS } from './types';

/**
 * Returns values that change when the data of the open cafe become outdated: the user has logged in or out, or a post
 * has changed. The data say if the user has joined the cafe, and how many comments its posts have.
 */
function readCafeDataVersion() {
  const { auth, newCommunity } = getStore().getState();
  return { token: auth.accessToken, postChange: newCommunity.lastPostChange };
}

/** The result of `readCafeDataVersion` at the time when the data of the open cafe were requested last. */
let shownVersion: Partial<ReturnType<typeof readCafeDataVersion>> = {};

/** Loads everything that a cafe's page shows: the cafe, its latest notice and the first page of its posts. */
export function reloadCafe(id: IdParam): void {
  const { dispatch } = getStore();
  shownVersion = readCafeDataVersion();
  dispatch(handleForumInfoDataLoadAction(id));
  dispatch(handleForumNoticeDataLoadAction(id));
  dispatch(handleForumDetailListLoadAction({ id_forum: id }));
}

/** True if the list of posts loads more posts at its end. Otherwise, it has page numbers. */
export const hasEndlessPostList = ({ orvik }: RootState) =>
  !isWeb && !!orvik.variable.community?.infiniteScroll?.enabled;

let refreshCount = 0;

/**
 * Refetches the open cafe, its notice and its posts. The old data stay visible until the answers come. An answer is
 * ignored if the data have changed during the request, for example because the user has joined the cafe.
 */
export async function refreshCafeInPlace(id: IdParam): Promise<void> {
  const { getState, dispatch } = getStore();
  refreshCount += 1;
  const thisRefresh = refreshCount;
  const isLatestRefresh = () => thisRefresh === refreshCount;

  const { forumInfoData: oldCafe } = getState().forum;
  const { forumDetailList: oldPosts, forumDetailPageData } = getState().newCommunity;
  const page = hasEndlessPostList(getState()) ? 1 : forumDetailPageData.current;
  await Promise.all([
    fetchCafe(id).then((cafe) => {
      const isUnchanged = getState().forum.forumInfoData === oldCafe;
      if (isLatestRefresh() && isUnchanged) dispatch(handleForumInfoDataSuccessAction(cafe));
    }),
    fetchForumNoticeData(id).then((notice) => {
      const isSameCafe = getState().forum.forumInfoData.id === oldCafe.id;
      if (isSameCafe) dispatch(handleForumNoticeDataSuccessAction(notice));
    }),
    fetchCafePosts({ id_forum: id, page }).then((posts) => {
      const { forumDetailList, isForumDetailFetched } = getState().newCommunity;
      const isUnchanged = isForumDetailFetched && forumDetailList === oldPosts;
      if (isLatestRefresh() && isUnchanged) dispatch(handleForumDetailListSuccessAction(posts));
    }),
  ]);
}

/**
 * Refetches the open cafe if the user has logged in or out, or if a post has changed since the last request. Also loads
 * the cafe again if that has failed before.
 */
export function refreshCafeIfOutdated(id: IdParam): void {
  const { forum, newCommunity } = getStore().getState();
  const hasCafe = forum.forumInfoData.id === Number(id);
  const hasPosts = newCommunity.isForumDetailFetched;
  const currentVersion = readCafeDataVersion();
  const isOutdated = !shallowEqual(currentVersion, shownVersion);

  if (!hasCafe || !hasPosts) {
    const hasCafeFailed = !hasCafe && !forum.isForumInfoDataFetching;
    const havePostsFailed = !hasPosts && !newCommunity.isForumDetailFetching;
    if (isOutdated || hasCafeFailed || havePostsFailed) reloadCafe(id);
    return;
  }
  if (!isOutdated) return;
  const previousVersion = shownVersion;
  shownVersion = currentVersion;
  refreshCafeInPlace(id).catch(() => {
    // Show no error, because the user has not requested the refresh. With the previous version, the data count as
    // outdated, and the next call tries again.
    shownVersion = previousVersion;
  });
}

/**
 * Call this after the user has joined or left a cafe. If the page of that cafe is open, updates its button and its
 * number of members without a request.
 */
export function updateMembershipInStore(cafeId: number, isJoined: boolean): void {
  const { getState, dispatch } = getStore();
  const cafe = getState().forum.forumInfoData;
  if (cafe.id !== cafeId) return;
  const subscribe_state = isJoined ? BOOKMARK_STATUS.ON : BOOKMARK_STATUS.OFF;
  // If the cafe was reloaded after the join, its number of members already includes the user.
  const isUpToDate = cafe.subscribe_state === subscribe_state;
  if (isUpToDate) return;
  const subscribe_count = (cafe.subscribe_count ?? 0) + (isJoined ? 1 : -1);
  dispatch(handleForumInfoDataSuccessAction({ ...cafe, subscribe_state, subscribe_count }));
}
