import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import { fork, takeLatest } from 'redux-saga/effects';

import type { RequestFailure } from '@/core/api/requestFailure';
import { runLateWorker } from '@/core/state/lateWorkers';
import { load } from '@/core/state/load';
import { takeLatestPer } from '@/core/state/takeLatestPer';
import { takeOne } from '@/core/state/takeOne';
import { Toast } from '@/ui/overlays/Toast';

import { draftKeyOf } from './commentDrafts';
import { isBlockingOn, readCommentPage, SERVER_ERROR } from './commentRequests';
import * as api from './communityDetailApi';
import { communityDetailSlice, type CommentWrite } from './communityDetailSlice';
import { keptCommentSaga } from './keptComments';

const { actions } = communityDetailSlice;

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

/** What is sent under one post does not wait for what is sent under another. */
const placeOf =
  (kind: 'new' | 'edit') =>
  ({ payload: { contentId, commentId: rootId } }: PayloadAction<CommentWrite>) =>
    draftKeyOf({ contentId, rootId }, kind);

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

  yield fork(keptCommentSaga);

  // These workers are in `commentWorkers.ts` and `reactionWorkers.ts`, which come with the screens of posts.
  yield takeOne(actions.handleCommentSubmitRequestAction, runLateWorker, placeOf('new'));
  yield takeOne(actions.handleCommentEditSubmitRequestAction, runLateWorker, placeOf('edit'));
  yield takeOne(actions.handleCommentDeleteRequestAction, runLateWorker);
  yield takeOne(actions.handleContentReportRequestAction, runLateWorker);
  yield takeOne(actions.handleCommentReportRequestAction, runLateWorker);
  // What happens to another post or comment must not cancel it.
  yield takeLatestPer(actions.handleCommentImageUploadAction, ({ target }) => target, runLateWorker);
  yield takeLatestPer(actions.handleCommentPushRequestAction, ({ id }) => Number(id), runLateWorker);
  yield takeLatestPer(actions.handleContentLikeRequestAction, ({ id }) => Number(id), runLateWorker);
  yield takeLatestPer(actions.handleCommentLikeRequestAction, ({ commentId }) => commentId, runLateWorker);

  yield takeLatest(
    [actions.handleContentReportSuccessAction, actions.handleCommentReportSuccessAction],
    confirmReport,
  );
}
