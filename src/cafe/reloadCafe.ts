import { shallowEqual } from 'react-redux';

import { isWeb } from '@/core/config/platformFlags';
import { getStore, type RootState } from '@/core/state/store';
import { fetchCafePosts } from '@/posts/communitySearchSaga';
import {
  handleForumDetailListLoadAction,
  handleForumDetailListSuccessAction,
} from '@/posts/communitySearchSlice';
import { changeCount } from '@/posts/postFacts';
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
 * Returns values that change when the data of a cafe become outdated: after a login, a logout or a change of a post.
 */
function readCafeDataVersion() {
  const { auth, newCommunity } = getStore().getState();
  return { token: auth.accessToken, postChange: newCommunity.lastPostChange };
}

/**
 * The version of the data that the open cafe shows. If `readCafeDataVersion` returns another version, the data are
 * outdated.
 */
let shownVersion: Partial<ReturnType<typeof readCafeDataVersion>> = {};

/** Loads everything that the page of a cafe shows: the cafe, its latest notice and the first page of its posts. */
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

/** The number of the last call of `refreshCafeInPlace`. */
let lastRefresh = 0;

/** Refetches the open cafe, its notice and its posts. The page shows the old data until the answers come. */
export async function refreshCafeInPlace(id: IdParam): Promise<void> {
  const { getState, dispatch } = getStore();
  lastRefresh += 1;
  const thisRefresh = lastRefresh;
  const versionAtStart = readCafeDataVersion();
  /**
   * False if the answers of this refresh are outdated, and have to be ignored. For example, they may still contain a
   * post that the user has deleted meanwhile. The next call of `refreshCafeIfOutdated` notices the change, and
   * refreshes again.
   */
  const areAnswersUpToDate = () =>
    thisRefresh === lastRefresh && shallowEqual(readCafeDataVersion(), versionAtStart);

  const { forumInfoData: oldCafe } = getState().forum;
  const { forumDetailPageData: oldPageData } = getState().newCommunity;
  const currentPage = hasEndlessPostList(getState()) ? 1 : oldPageData.current;

  // If the data in the store change during a request, its answer is outdated, so ignore it. For example, the user may
  // join the cafe meanwhile.
  async function refreshInfo(): Promise<void> {
    const cafe = await fetchCafe(id);
    const isUnchanged = getState().forum.forumInfoData === oldCafe;
    if (areAnswersUpToDate() && isUnchanged) dispatch(handleForumInfoDataSuccessAction(cafe));
  }
  async function refreshNotice(): Promise<void> {
    const notice = await fetchForumNoticeData(id);
    const isSameCafe = getState().forum.forumInfoData.id === oldCafe.id;
    if (areAnswersUpToDate() && isSameCafe) dispatch(handleForumNoticeDataSuccessAction(notice));
  }
  async function refreshPosts(): Promise<void> {
    const posts = await fetchCafePosts({ id_forum: id, page: currentPage });
    // Don't compare the lists: opening a post updates its numbers in the list.
    const { forumDetailPageData, isForumDetailFetched } = getState().newCommunity;
    const isUnchanged = isForumDetailFetched && forumDetailPageData === oldPageData;
    if (areAnswersUpToDate() && isUnchanged) dispatch(handleForumDetailListSuccessAction(posts));
  }
  // If only the notice fails to load, the page still shows the old one. That doesn't count as a failed refresh.
  await Promise.all([refreshInfo(), refreshNotice().catch(() => undefined), refreshPosts()]);
}

/** Refetches the open cafe if its data are outdated, or if they have failed to load. */
export function refreshCafeIfOutdated(id: IdParam): void {
  const { forum, newCommunity } = getStore().getState();
  const hasCafe = forum.forumInfoData.id === Number(id);
  const hasPosts = newCommunity.isForumDetailFetched;
  const currentVersion = readCafeDataVersion();
  const isOutdated = !shallowEqual(currentVersion, shownVersion);

  // The page is still loading, or has failed to load.
  if (!hasCafe || !hasPosts) {
    const hasCafeFailed = !hasCafe && !forum.isForumInfoDataFetching;
    const havePostsFailed = !hasPosts && !newCommunity.isForumDetailFetching;
    if (isOutdated || hasCafeFailed || havePostsFailed) reloadCafe(id);
    return;
  }

  if (!isOutdated) return;
  // Set the version before the request, so that the next call doesn't send the same request again.
  const previousVersion = shownVersion;
  shownVersion = currentVersion;
  refreshCafeInPlace(id).catch(() => {
    // The old data are still visible, so show no error. Restore the old version, so that the next call tries again.
    shownVersion = previousVersion;
  });
}

/**
 * Call this after the user has joined or left a cafe. If the page of that cafe is open, its button and its number of
 * members change at once.
 */
export function updateMembershipInStore(cafeId: number, isJoined: boolean): void {
  const { getState, dispatch } = getStore();
  const cafe = getState().forum.forumInfoData;
  if (cafe.id !== cafeId) return;
  const subscribe_state = isJoined ? BOOKMARK_STATUS.ON : BOOKMARK_STATUS.OFF;
  // If the cafe was reloaded after the join, its number of members already includes the user.
  const isUpToDate = cafe.subscribe_state === subscribe_state;
  if (isUpToDate) return;
  const subscribe_count = changeCount(cafe.subscribe_count, isJoined ? 1 : -1);
  dispatch(handleForumInfoDataSuccessAction({ ...cafe, subscribe_state, subscribe_count }));
}
