import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import { call, delay, put, race, take, takeLatest } from 'redux-saga/effects';

import { toRequestFailure, type RequestFailure } from '@/core/api/requestFailure';
import { load } from '@/core/state/load';
import { takeLatestPer } from '@/core/state/takeLatestPer';
import { Toast } from '@/ui/overlays/Toast';

import { isBlockingOn, readCommentPage, reloadComments, selectDetail, SERVER_ERROR } from './commentRequests';
import { commentWriteSaga } from './commentWriteSaga';
import * as api from './communityDetailApi';
import { communityDetailSlice, type CommentLike, type ContentLike } from './communityDetailSlice';
import type { CommunityDetailState as State } from './communityDetailState';
import { isSamePost } from './postFacts';

const { actions } = communityDetailSlice;

/** Taps on a like that follow each other within these times send one request. */
const POST_LIKE_WAIT = 1500;
const COMMENT_LIKE_WAIT = 500;

async function readHotPosts(post: api.PostKey) {
  const posts = await api.fetchCommunityDetailHotData(post);
  return Array.isArray(posts) ? posts : [];
}

const loadOrTell = <Query, Data>(
  request: (query: Query) => Promise<Data>,
  success: (data: Data) => UnknownAction,
  failure: (failure: RequestFailure) => UnknownAction,
) =>
  function* (action: PayloadAction<Query & api.Reload>) {
    yield* load(request, success, (cause) => {
      const isMissing = cause.response?.status === 404; // The screen says so.
      if (!action.payload.isQuiet && !isMissing) Toast.show(SERVER_ERROR);
      return failure(cause);
    })(action);
  };

/** Where blocking is offered, the screens confirm a report themselves. */
function confirmReport(): void {
  if (!isBlockingOn()) Toast.show('신고 되었습니다.');
}

/** The reducer has moved the count. A reload during the wait brings the old one, so the copy is put back. */
function* likePost({ payload }: PayloadAction<ContentLike>) {
  const { communityDetailData: liked }: State = yield selectDetail();
  yield delay(POST_LIKE_WAIT);
  try {
    const answer: unknown = yield call(api.requestContentLike, payload);
    yield put(actions.handleContentLikeSuccessAction(answer));
    const { communityDetailData: held }: State = yield selectDetail();
    if (isSamePost(held, liked.id_contents)) yield put(actions.handleCommunityDetailDataSetAction(liked));
  } catch (thrown) {
    yield put(actions.handleContentLikeFailureAction(toRequestFailure(thrown)));
  }
}

function* likeComment({ payload }: PayloadAction<CommentLike>) {
  const { type, contentId, commentId, body } = payload;
  const before: State = yield selectDetail();
  yield put(actions.handleLastCommentLikeDataSetAction(commentId));
  if (before.lastCommentLikeData === commentId) {
    // A tap on another comment ends the wait, or that one's reload would still show this like as it was.
    yield race([delay(COMMENT_LIKE_WAIT), take(actions.handleLastCommentLikeDataSetAction.match)]);
  }
  try {
    const answer: unknown = yield call(api.requestCommentLike, { type, contentId, commentId, body });
    yield put(actions.handleCommentLikeSuccessAction(answer));
    const isStillThere = yield* reloadComments({ ...payload, commentId: undefined }, before);
    if (isStillThere && before.bestCommentData.infos?.length)
      yield put(actions.handleBestCommentDataLoadAction({ type, id: contentId, isQuiet: true }));
  } catch (thrown) {
    yield put(actions.handleCommentLikeFailureAction(toRequestFailure(thrown)));
  }
}

export function* communityDetailSaga() {
  yield takeLatest(
    actions.handleCommunityDetailDataLoadAction,
    loadOrTell(
      api.fetchCommunityDetailData,
      actions.handleCommunityDetailDataSuccessAction,
      actions.handleCommunityDetailDataFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleCommunityDetailHotDataLoadAction,
    loadOrTell(
      readHotPosts,
      actions.handleCommunityDetailHotDataSuccessAction,
      actions.handleCommunityDetailHotDataFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleCommentDataLoadAction,
    loadOrTell(
      readCommentPage,
      actions.handleCommentDataSuccessAction,
      actions.handleCommentDataFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleBestCommentDataLoadAction,
    loadOrTell(
      api.fetchBestCommentData,
      actions.handleBestCommentDataSuccessAction,
      actions.handleBestCommentDataFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleCommentDetailDataLoadAction,
    load(
      api.fetchCommentDetailData,
      actions.handleCommentDetailDataSuccessAction,
      actions.handleCommentDetailDataFailureAction,
    ),
  );

  yield* commentWriteSaga();
  yield takeLatest(
    actions.handleCommentPushRequestAction,
    load(
      api.requestCommentPush,
      actions.handleCommentPushSuccessAction,
      actions.handleCommentPushFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleContentReportRequestAction,
    load(
      api.requestContentReport,
      actions.handleContentReportSuccessAction,
      actions.handleContentReportFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleCommentReportRequestAction,
    load(
      api.requestCommentReport,
      actions.handleCommentReportSuccessAction,
      actions.handleCommentReportFailureAction,
    ),
  );
  yield takeLatest(
    [actions.handleContentReportSuccessAction, actions.handleCommentReportSuccessAction],
    confirmReport,
  );

  // A like of the next post or comment must not cancel this one's.
  yield takeLatestPer(actions.handleContentLikeRequestAction, ({ id }) => Number(id), likePost);
  yield takeLatestPer(actions.handleCommentLikeRequestAction, ({ commentId }) => commentId, likeComment);
}
