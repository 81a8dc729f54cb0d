import { takeLatestAndLoad } from '@/core/state/load';

import { fetchCafe, fetchForumNoticeData } from './forumApi';
import { forumSlice } from './forumSlice';

const { actions } = forumSlice;

/** Loads the open cafe and its latest notice into the store. */
export function* forumSaga() {
  yield takeLatestAndLoad(actions.handleForumInfoDataLoadAction, fetchCafe, [
    actions.handleForumInfoDataSuccessAction,
    actions.handleForumInfoDataFailureAction,
  ]);
  yield takeLatestAndLoad(actions.handleForumNoticeDataLoadAction, fetchForumNoticeData, [
    actions.handleForumNoticeDataSuccessAction,
    actions.handleForumNoticeDataFailureAction,
  ]);
}
