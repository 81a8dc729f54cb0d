import { takeLatest } from 'redux-saga/effects';

import { dataOf } from '@/core/api/requests';
import { load } from '@/core/state/load';
import { pagedBodyOf } from '@/posts/postListApi';
import type { PostId } from '@/posts/types';

import { fetchForumInfoData, fetchForumNoticeData } from './forumApi';
import { forumSlice } from './forumSlice';

const { actions } = forumSlice;

async function fetchCafe(id: PostId) {
  const cafe = dataOf(await fetchForumInfoData(id));
  if (!cafe?.id) throw new Error('The reply has no cafe.');
  return cafe;
}

const fetchLatestNotice = async (id: PostId) => pagedBodyOf(await fetchForumNoticeData(id)).data[0];

export function* forumSaga() {
  yield takeLatest(
    actions.handleForumInfoDataLoadAction,
    load(fetchCafe, actions.handleForumInfoDataSuccessAction, actions.handleForumInfoDataFailureAction),
  );
  yield takeLatest(
    actions.handleForumNoticeDataLoadAction,
    load(
      fetchLatestNotice,
      actions.handleForumNoticeDataSuccessAction,
      actions.handleForumNoticeDataFailureAction,
    ),
  );
}
