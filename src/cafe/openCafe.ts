import { getStore } from '@/core/state/store';
import { handleForumDetailListLoadAction } from '@/posts/communitySearchSlice';
import type { PostId } from '@/posts/types';

import {
  handleForumInfoDataLoadAction,
  handleForumInfoDataSuccessAction,
  handleForumNoticeDataLoadAction,
} from './forumSlice';
import { BOOKMARK_STATUS } from './types';

/** The loads of a cafe's page: its record, its latest notice and its first page of posts. */
export const cafeReloadActions = (id: PostId) => [
  handleForumInfoDataLoadAction(id),
  handleForumNoticeDataLoadAction(id),
  handleForumDetailListLoadAction({ id_forum: id }),
];

export function reloadCafe(id: PostId): void {
  cafeReloadActions(id).forEach((action) => getStore().dispatch(action));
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
