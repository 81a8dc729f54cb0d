import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import { fork, takeEvery, takeLatest } from 'redux-saga/effects';

import type { RequestFailure } from '@/core/api/requestFailure';
import { runLateWorker } from '@/core/state/lateWorkers';
import { load } from '@/core/state/load';
import { takeOne } from '@/core/state/takeOne';
import { Toast } from '@/ui/overlays/Toast';

import { draftKeyOf } from './commentDrafts';
import { readBestComments, readCommentPage, SERVER_ERROR } from './commentRequests';
import * as api from './communityDetailApi';
import { communityDetailSlice, type CommentWrite } from './communityDetailSlice';
import { keptCommentSaga } from './keptComments';

const { actions } = communityDetailSlice;

/** Runs `load` for what a post's screen shows, and tells the reader of a failure. */
const loadOrTell = <Query extends api.PostKey & api.Reload, Data>(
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
    draftKeyOf({ contentId, rootId }, kind);

export function* communityDetailSaga() {
  yield loadOrTell(actions.handleCommunityDetailDataLoadAction, api.fetchCommunityDetailData, [
    actions.handleCommunityDetailDataSuccessAction,
    actions.handleCommunityDetailDataFailureAction,
  ]);
  yield loadOrTell(actions.handleCommunityDetailHotDataLoadAction, api.fetchCommunityDetailHotData, [
    actions.handleCommunityDetailHotDataSuccessAction,
    actions.handleCommunityDetailHotDataFailureAction,
  ]);
  yield loadOrTell(actions.handleCommentDataLoadAction, readCommentPage, [
    actions.handleCommentDataSuccessAction,
    actions.handleCommentDataFailureAction,
  ]);
  yield loadOrTell(actions.handleBestCommentDataLoadAction, readBestComments, [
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
  yield fork(keptCommentSaga);

  // These workers are in `commentWorkers.ts` and `reactionWorkers.ts`, which come with the screens of posts.
  yield takeOne(actions.handleCommentSubmitRequestAction, runLateWorker, placeOf('new'));
  yield takeOne(actions.handleCommentEditSubmitRequestAction, runLateWorker, placeOf('edit'));
  // Whoever has gone on to another post can read it meanwhile.
  yield takeOne(actions.handleCommentDeleteRequestAction, runLateWorker, ({ payload }) => payload.contentId);
  yield takeOne(actions.handleContentReportRequestAction, runLateWorker, ({ payload }) => payload.id);
  yield takeOne(actions.handleCommentReportRequestAction, runLateWorker, ({ payload }) => payload.contentId);
  yield takeEvery(actions.handleCommentImageUploadAction, runLateWorker);
  yield takeEvery(actions.handleCommentPushRequestAction, runLateWorker);
  yield takeEvery(actions.handleContentLikeRequestAction, runLateWorker);
  yield takeEvery(actions.handleCommentLikeRequestAction, runLateWorker);
}
