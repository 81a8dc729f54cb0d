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
 * The store contains the data of the cafe whose page is open. They say if the user has joined the cafe, and how many
 * comments and likes its posts have. So they are outdated after a login, a logout or a change of a post. This function
 * returns values that change with each of these events.
 */
function readDataVersion() {
  const { auth, newCommunity } = getStore().getState();
  return { token: auth.accessToken, postChange: newCommunity.lastPostChange };
}

/** The version of the data that the cafe's page shows, or that are being loaded for it. */
let shownVersion: Partial<ReturnType<typeof readDataVersion>> = {};

/** Loads everything that a cafe's page shows: the cafe, its latest notice and the first page of its posts. */
export function reloadCafe(id: IdParam): void {
  const { dispatch } = getStore();
  shownVersion = readDataVersion();
  dispatch(handleForumInfoDataLoadAction(id));
  dispatch(handleForumNoticeDataLoadAction(id));
  dispatch(handleForumDetailListLoadAction({ id_forum: id }));
}

/** True if further posts are appended while the user scrolls. Otherwise the user turns the pages of the list. */
export const hasEndlessPostList = ({ orvik }: RootState) =>
  !isWeb && !!orvik.variable.community?.infiniteScroll?.enabled;

let refreshCount = 0;

/**
 * Fetches the data of the open cafe again. The old data stay on the screen until the answers arrive, and the user stays
 * on the same page of the posts. An answer is ignored if the data have changed since the request, for example because
 * the user has joined the cafe or has turned the page.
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
 * Call this when the open cafe may be outdated: after a login or a change of a post, and when its page is focused
 * again. If the data are outdated, they are refreshed. If the first load has failed, it is repeated.
 */
export function refreshCafeIfOutdated(id: IdParam): void {
  const { forum, newCommunity } = getStore().getState();
  const hasCafe = forum.forumInfoData.id === Number(id);
  const hasPosts = newCommunity.isForumDetailFetched;
  const currentVersion = readDataVersion();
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
    // Show no error, because the user has not requested this. The data count as outdated again, and the next call
    // retries.
    shownVersion = previousVersion;
  });
}

/**
 * Call this after the user has joined or left a cafe. If that cafe is in the store, this updates the button and the
 * number of members on its page without a request.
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
