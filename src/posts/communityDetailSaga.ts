import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import { fork, takeEvery, takeLatest } from 'redux-saga/effects';

import type { RequestFailure } from '@/core/api/requestFailure';
import { runLazyWorker } from '@/core/state/lazyWorkers';
import { load } from '@/core/state/load';
import { takeUnlessRunning } from '@/core/state/takeUnlessRunning';
import { Toast } from '@/ui/overlays/Toast';

import { getCommentDraftKey } from './commentDrafts';
import { commentDraftSaga } from './commentDraftSaga';
import { fetchBestComments, fetchCommentPage, SERVER_ERROR } from './commentRequests';
import * as api from './communityDetailApi';
import { communityDetailSlice, type CommentWrite } from './communityDetailSlice';

const { actions } = communityDetailSlice;

/** Runs `load` for what a post's screen shows, and tells the reader of a failure. */
const loadOrTell = <Query extends api.PostKey & api.ReloadOptions, Data>(
  start: { (query: Query): PayloadAction<Query>; type: string },
  request: (query: Query) => Promise<Data>,
  [success, failure]: [
    success: (data: Data) => UnknownAction,
    failure: (failure: RequestFailure) => UnknownAction,
  ],
) =>
  takeLatest(start, function* (action: PayloadAction<Query>) {
    yield* load(request, success, (cause) => {
      const isMissing = cause.response?.status === 404; // The screen says so.
      if (!action.payload.isQuiet && !isMissing) Toast.show(SERVER_ERROR);
      return failure(cause);
    })(action);
  });

/** What is sent under one post does not wait for what is sent under another. */
const placeOf =
  (kind: 'new' | 'edit') =>
  ({ payload: { contentId, commentId: rootId } }: PayloadAction<CommentWrite>) =>
    getCommentDraftKey({ contentId, rootId }, kind);

export function* communityDetailSaga() {
  yield loadOrTell(actions.handleCommunityDetailDataLoadAction, api.fetchCommunityDetailData, [
    actions.handleCommunityDetailDataSuccessAction,
    actions.handleCommunityDetailDataFailureAction,
  ]);
  yield loadOrTell(actions.handleCommunityDetailHotDataLoadAction, api.fetchCommunityDetailHotData, [
    actions.handleCommunityDetailHotDataSuccessAction,
    actions.handleCommunityDetailHotDataFailureAction,
  ]);
  yield loadOrTell(actions.handleCommentDataLoadAction, fetchCommentPage, [
    actions.handleCommentDataSuccessAction,
    actions.handleCommentDataFailureAction,
  ]);
  yield loadOrTell(actions.handleBestCommentDataLoadAction, fetchBestComments, [
    actions.handleBestCommentDataSuccessAction,
    actions.handleBestCommentDataFailureAction,
  ]);
  yield takeLatest(
    actions.handleCommentDetailDataLoadAction,
    load(
      api.fetchCommentDetailData,
      actions.handleCommentDetailDataSuccessAction,
      actions.handleCommentDetailDataFailureAction,
    ),
  );
  yield fork(commentDraftSaga);

  // These workers are in `commentWorkers.ts` and `reactionWorkers.ts`, which come with the screens of posts.
  yield takeUnlessRunning(actions.handleCommentSubmitRequestAction, runLazyWorker, placeOf('new'));
  yield takeUnlessRunning(actions.handleCommentEditSubmitRequestAction, runLazyWorker, placeOf('edit'));
  // Whoever has gone on to another post can read it meanwhile.
  yield takeUnlessRunning(
    actions.handleCommentDeleteRequestAction,
    runLazyWorker,
    ({ payload }) => payload.contentId,
  );
  yield takeUnlessRunning(
    actions.handleContentReportRequestAction,
    runLazyWorker,
    ({ payload }) => payload.id,
  );
  yield takeUnlessRunning(
    actions.handleCommentReportRequestAction,
    runLazyWorker,
    ({ payload }) => payload.contentId,
  );
  yield takeEvery(actions.handleCommentImageUploadAction, runLazyWorker);
  yield takeEvery(actions.handleCommentPushRequestAction, runLazyWorker);
  yield takeEvery(actions.handleContentLikeRequestAction, runLazyWorker);
  yield takeEvery(actions.handleCommentLikeRequestAction, runLazyWorker);
}
