import { loadLatest } from '@/core/state/load';

import { fetchCafe, fetchForumNoticeData } from './forumApi';
import { forumSlice } from './forumSlice';

const { actions } = forumSlice;

/** Loads the open cafe and its latest notice into the store. */
export function* forumSaga() {
  yield loadLatest(actions.handleForumInfoDataLoadAction, fetchCafe, [
    actions.handleForumInfoDataSuccessAction,
    actions.handleForumInfoDataFailureAction,
  ]);
  yield loadLatest(actions.handleForumNoticeDataLoadAction, fetchForumNoticeData, [
    actions.handleForumNoticeDataSuccessAction,
    actions.handleForumNoticeDataFailureAction,
  ]);
}
