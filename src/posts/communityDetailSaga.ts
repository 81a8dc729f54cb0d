import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import { fork, takeEvery, takeLatest } from 'redux-saga/effects';

import type { RequestFailure } from '@/core/api/requestFailure';
import { runLazyWorker } from '@/core/state/lazyWorkers';
import { createLoadSaga } from '@/core/state/load';
import { takeUnlessRunning } from '@/core/state/takeUnlessRunning';
import { Toast } from '@/ui/overlays/Toast';

import { getCommentDraftKey } from './commentDrafts';
import { commentDraftSaga } from './commentDraftSaga';
import { fetchBestComments, fetchCommentPage, SERVER_ERROR_TEXT } from './commentRequests';
import * as api from './communityDetailApi';
import { communityDetailSlice, type CommentWrite } from './communityDetailSlice';

const { actions } = communityDetailSlice;

/**
 * Sends `request` whenever the `start` action is dispatched, and then dispatches `success` or `failure`. Only the
 * latest request counts. A toast reports a failure.
 */
const takeLatestAndLoadWithErrorToast = <Query extends api.PostKey & api.ReloadOptions, Data>(
  start: { (query: Query): PayloadAction<Query>; type: string },
  request: (query: Query) => Promise<Data>,
  [success, failure]: [
    success: (data: Data) => UnknownAction,
    failure: (failure: RequestFailure) => UnknownAction,
  ],
) =>
  takeLatest(start, function* (action: PayloadAction<Query>) {
    /** Shows an error toast, and returns the `failure` action. */
    const handleRequestFailure = (cause: RequestFailure) => {
      // If the post was deleted, the screen itself says so.
      const isDeleted = cause.response?.status === 404;
      if (!action.payload.isQuiet && !isDeleted) Toast.show(SERVER_ERROR_TEXT);
      return failure(cause);
    };
    yield* createLoadSaga(request, success, handleRequestFailure)(action);
  });

/**
 * Makes sure that a second tap doesn't send a comment twice. Returns a function that gives each action a key, such as
 * "1130 new" for a new comment on post 1130. `takeUnlessRunning` ignores an action while one with the same key runs.
 */
const createCommentKeyGetter =
  (kind: 'new' | 'edit') =>
  ({ payload: { contentId, commentId: threadId } }: PayloadAction<CommentWrite>) =>
    getCommentDraftKey({ contentId, threadId }, kind);

export function* communityDetailSaga() {
  yield takeLatestAndLoadWithErrorToast(
    actions.handleCommunityDetailDataLoadAction,
    api.fetchCommunityDetailData,
    [actions.handleCommunityDetailDataSuccessAction, actions.handleCommunityDetailDataFailureAction],
  );
  yield takeLatestAndLoadWithErrorToast(
    actions.handleCommunityDetailHotDataLoadAction,
    api.fetchCommunityDetailHotData,
    [actions.handleCommunityDetailHotDataSuccessAction, actions.handleCommunityDetailHotDataFailureAction],
  );
  yield takeLatestAndLoadWithErrorToast(actions.handleCommentDataLoadAction, fetchCommentPage, [
    actions.handleCommentDataSuccessAction,
    actions.handleCommentDataFailureAction,
  ]);
  yield takeLatestAndLoadWithErrorToast(actions.handleBestCommentDataLoadAction, fetchBestComments, [
    actions.handleBestCommentDataSuccessAction,
    actions.handleBestCommentDataFailureAction,
  ]);
  yield takeLatest(
    actions.handleCommentDetailDataLoadAction,
    createLoadSaga(
      api.fetchCommentDetailData,
      actions.handleCommentDetailDataSuccessAction,
      actions.handleCommentDetailDataFailureAction,
    ),
  );
  yield fork(commentDraftSaga);

  // The workers of these actions are in `commentWorkers.ts` and `reactionWorkers.ts`. They load with the post screens.
  yield takeUnlessRunning(
    actions.handleCommentSubmitRequestAction,
    runLazyWorker,
    createCommentKeyGetter('new'),
  );
  yield takeUnlessRunning(
    actions.handleCommentEditSubmitRequestAction,
    runLazyWorker,
    createCommentKeyGetter('edit'),
  );
  // The last argument returns the ID of the post. During the request, the loading overlay covers only that post.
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
