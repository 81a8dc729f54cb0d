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

/** What changes a cafe's answers: another session, or a change of a post. */
function readChanges() {
  const { auth, newCommunity } = getStore().getState();
  return { token: auth.accessToken, postChange: newCommunity.lastPostChange };
}

/** What the open cafe shows, or will show once it has loaded. */
let shownChanges: Partial<ReturnType<typeof readChanges>> = {};

/** Loads a cafe's page: its record, its latest notice and its first page of posts. */
export function reloadCafe(id: IdParam): void {
  const { dispatch } = getStore();
  shownChanges = readChanges();
  dispatch(handleForumInfoDataLoadAction(id));
  dispatch(handleForumNoticeDataLoadAction(id));
  dispatch(handleForumDetailListLoadAction({ id_forum: id }));
}

/** Whether a cafe's posts come at the end of the list, and not page by page. */
export const hasEndlessPosts = ({ orvik }: RootState) =>
  !isWeb && !!orvik.variable.community?.infiniteScroll?.enabled;

let refreshes = 0;

/**
 * The same loads, on the page of the posts where the reader is. What is shown stays until the answers are there. One that
 * is older than a join, another page or the next refresh is dropped.
 */
export async function refreshCafe(id: IdParam): Promise<void> {
  const { getState, dispatch } = getStore();
  const turn = ++refreshes;
  const { forumInfoData: cafe } = getState().forum;
  const { forumDetailList: posts, forumDetailPageData } = getState().newCommunity;
  const page = hasEndlessPosts(getState()) ? 1 : forumDetailPageData.current;
  await Promise.all([
    fetchCafe(id).then((answer) => {
      if (turn === refreshes && getState().forum.forumInfoData === cafe)
        dispatch(handleForumInfoDataSuccessAction(answer));
    }),
    fetchForumNoticeData(id).then((answer) => {
      if (getState().forum.forumInfoData.id === cafe.id) dispatch(handleForumNoticeDataSuccessAction(answer));
    }),
    fetchCafePosts({ id_forum: id, page }).then((answer) => {
      const { forumDetailList, isForumDetailFetched } = getState().newCommunity;
      if (turn === refreshes && isForumDetailFetched && forumDetailList === posts)
        dispatch(handleForumDetailListSuccessAction(answer));
    }),
  ]);
}

/** Brings the open cafe up to date after a login or a change of a post, unless a reload has done so already. */
export function followChanges(id: IdParam): void {
  const { forum, newCommunity } = getStore().getState();
  const isLoading = forum.isForumInfoDataFetching || newCommunity.isForumDetailFetching;
  const isLoaded = forum.forumInfoData.id === Number(id) && newCommunity.isForumDetailFetched;
  const changes = readChanges();
  const hasNewChanges = !shallowEqual(changes, shownChanges);

  if (!isLoaded) {
    const hasFailed = !isLoading;
    if (hasNewChanges || hasFailed) reloadCafe(id);
    return;
  }
  if (!hasNewChanges) return;
  const before = shownChanges;
  shownChanges = changes;
  // The user has not asked for this load, so nothing tells of a failure. The next return to the page tries again.
  refreshCafe(id).catch(() => (shownChanges = before));
}

/** Shows a join or a leave on the cafe's page without a reload. The record of another cafe stays as it is. */
export function patchMembership(cafeId: number, isJoined: boolean): void {
  const { getState, dispatch } = getStore();
  const cafe = getState().forum.forumInfoData;
  const subscribe_state = isJoined ? BOOKMARK_STATUS.ON : BOOKMARK_STATUS.OFF;
  // A reload may have brought the change already.
  if (cafe.id !== cafeId || cafe.subscribe_state === subscribe_state) return;
  const subscribe_count = (cafe.subscribe_count ?? 0) + (isJoined ? 1 : -1);
  dispatch(handleForumInfoDataSuccessAction({ ...cafe, subscribe_state, subscribe_count }));
}
