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

/** The loads of a cafe's page: its record, its latest notice and its first page of posts. */
export const cafeReloadActions = (id: IdParam) => [
  handleForumInfoDataLoadAction(id),
  handleForumNoticeDataLoadAction(id),
  handleForumDetailListLoadAction({ id_forum: id }),
];

export function reloadCafe(id: IdParam): void {
  cafeReloadActions(id).forEach((action) => getStore().dispatch(action));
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
