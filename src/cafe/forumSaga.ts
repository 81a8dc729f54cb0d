import { call, put, race, select, take, takeLatest } from 'redux-saga/effects';

import { isWeb } from '@/core/config/platformFlags';
import { memberChangeAction } from '@/core/session/authSlice';
import { loadLatestShown } from '@/core/state/load';
import type { RootState } from '@/core/state/store';
import { readCafePosts } from '@/posts/communitySearchSaga';
import {
  handleForumDetailInfiniteListLoadAction,
  handleForumDetailListClearAction,
  handleForumDetailListLoadAction,
  handleForumDetailListSuccessAction,
} from '@/posts/communitySearchSlice';
import { postChangeAction } from '@/posts/postChange';
import { fetchNotice } from '@/posts/postListApi';
import type { PostId } from '@/posts/types';

import { fetchCafe } from './forumApi';
import { forumSlice } from './forumSlice';

const { actions } = forumSlice;

const fetchLatestNotice = async (forum_id: PostId) => (await fetchNotice({ forum_id })).data[0];

/** Whether a cafe's posts come at the end of the list, and not page by page. */
export const hasEndlessPosts = ({ orvik }: RootState) =>
  !isWeb && !!orvik.variable.community?.infiniteScroll?.enabled;

/** The open cafe stands beneath the post or the editor. It follows in place, without giving way to a load. */
function* refreshOpenCafe() {
  const state: RootState = yield select((all: RootState) => all);
  const { isForumDetailFetched, forumDetailPageData } = state.newCommunity;
  const { id } = state.forum.forumInfoData;
  if (!id || !isForumDetailFetched) return;
  const page = hasEndlessPosts(state) ? 1 : forumDetailPageData.current;
  const refetch = () =>
    Promise.all([fetchCafe(id), fetchLatestNotice(id), readCafePosts({ id_forum: id, page })]);
  try {
    const [cafe, notice, posts] = (yield call(refetch)) as Awaited<ReturnType<typeof refetch>>;
    yield put(actions.handleForumInfoDataSuccessAction(cafe));
    yield put(actions.handleForumNoticeDataSuccessAction(notice));
    yield put(handleForumDetailListSuccessAction(posts));
  } catch {
    // Nobody has asked for it: what the page shows stays there until its next load.
  }
}

/** A load that begins meanwhile brings the same, or another page or cafe. */
function* followChange() {
  yield race([
    call(refreshOpenCafe),
    take([
      handleForumDetailListLoadAction,
      handleForumDetailInfiniteListLoadAction,
      handleForumDetailListClearAction,
    ]),
  ]);
}

export function* forumSaga() {
  // The record tells whether the viewer has joined. Whoever signs in on a post finds his place in the list again.
  yield takeLatest([postChangeAction, memberChangeAction], followChange);
  yield loadLatestShown(actions.handleForumInfoDataLoadAction, fetchCafe, [
    actions.handleForumInfoDataSuccessAction,
    actions.handleForumInfoDataFailureAction,
  ]);
  yield loadLatestShown(actions.handleForumNoticeDataLoadAction, fetchLatestNotice, [
    actions.handleForumNoticeDataSuccessAction,
    actions.handleForumNoticeDataFailureAction,
  ]);
}
