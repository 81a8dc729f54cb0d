import type { UnknownAction } from '@reduxjs/toolkit';
import { all, call, put, race, select, take, takeLatest } from 'redux-saga/effects';

import { isWeb } from '@/core/config/platformFlags';
import {
  expireSessionAction,
  followStoredSessionAction,
  memberChangeAction,
  successLoginAction,
} from '@/core/session/authSlice';
import { load, loadLatestShown } from '@/core/state/load';
import type { RootState } from '@/core/state/store';
import { readCafePosts } from '@/posts/communitySearchSaga';
import {
  handleForumDetailInfiniteListLoadAction,
  handleForumDetailListClearAction,
  handleForumDetailListLoadAction,
  handleForumDetailListSuccessAction,
} from '@/posts/communitySearchSlice';
import { postChangeAction } from '@/posts/postChange';
import type { PostId } from '@/posts/types';

import { fetchCafe, fetchForumNoticeData } from './forumApi';
import { forumSlice } from './forumSlice';
import type { CafeInfo } from './types';

const { actions } = forumSlice;

/** The second try waits: the line may be gone for a moment. */
const askTwice = (id: PostId) =>
  fetchCafe(id).catch(async () => {
    await new Promise((resolve) => setTimeout(resolve, 1000));
    return fetchCafe(id);
  });

/** Whether a cafe's posts come at the end of the list, and not page by page. */
export const hasEndlessPosts = ({ orvik }: RootState) =>
  !isWeb && !!orvik.variable.community?.infiniteScroll?.enabled;

/** An answer from before a join would take that back, so it is asked for anew. */
function* followRecord(id: PostId, isLogin: boolean) {
  try {
    let answer: { record?: Partial<CafeInfo>; change?: UnknownAction };
    do {
      answer = yield race({
        record: call(askTwice, id),
        change: take(actions.handleForumInfoDataSuccessAction),
      });
    } while (answer.change);
    yield put(actions.handleForumInfoDataSuccessAction(answer.record!));
  } catch {
    if (isLogin) yield put(actions.handleForumInfoDataLoadAction(id));
  }
}

/**
 * The open cafe stands beneath the post or the editor. It follows in place, without giving way to a load. Nobody has
 * asked for it: where an answer fails, what the page shows stays there until its next load.
 */
function* refreshOpenCafe(change: UnknownAction) {
  const state: RootState = yield select((all: RootState) => all);
  const { isForumDetailFetched, forumDetailPageData } = state.newCommunity;
  const { id } = state.forum.forumInfoData;
  if (!id || !isForumDetailFetched) return;
  const page = hasEndlessPosts(state) ? 1 : forumDetailPageData.current;
  // The record tells whether the viewer has joined, so a login can't do without it.
  const isLogin = memberChangeAction.match(change) && state.auth.accessToken !== null;
  yield all([
    call(followRecord, id, isLogin),
    call(
      load(fetchForumNoticeData, actions.handleForumNoticeDataSuccessAction),
      actions.handleForumNoticeDataLoadAction(id),
    ),
    race([
      call(
        load(readCafePosts, handleForumDetailListSuccessAction),
        handleForumDetailListLoadAction({ id_forum: id, page }),
      ),
      take([handleForumDetailListLoadAction, handleForumDetailInfiniteListLoadAction, postChangeAction]),
    ]),
  ]);
}

/** A reload that begins meanwhile brings the same, or another cafe. */
function* followChange(change: UnknownAction) {
  yield race([
    call(refreshOpenCafe, change),
    take([actions.handleForumNoticeDataLoadAction, handleForumDetailListClearAction, memberChangeAction]),
  ]);
}

/** To the refused token of an expired session the cafe has answered as to a guest. The same member may sign in again. */
function* followReturn() {
  const change: UnknownAction = yield take([
    memberChangeAction,
    successLoginAction,
    followStoredSessionAction,
  ]);
  if (!memberChangeAction.match(change)) yield call(followChange, change);
}

export function* forumSaga() {
  // Whoever signs in on a post finds his place in the list again, also when he comments on it at once.
  yield takeLatest(memberChangeAction, followChange);
  yield takeLatest(expireSessionAction, followReturn);
  yield takeLatest(postChangeAction, followChange);
  yield loadLatestShown(actions.handleForumInfoDataLoadAction, fetchCafe, [
    actions.handleForumInfoDataSuccessAction,
    actions.handleForumInfoDataFailureAction,
  ]);
  yield loadLatestShown(actions.handleForumNoticeDataLoadAction, fetchForumNoticeData, [
    actions.handleForumNoticeDataSuccessAction,
    actions.handleForumNoticeDataFailureAction,
  ]);
}
