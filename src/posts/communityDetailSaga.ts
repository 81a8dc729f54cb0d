import type { PayloadAction } from '@reduxjs/toolkit';
import { fork, takeEvery, takeLatest } from 'redux-saga/effects';

import { runLateWorker } from '@/core/state/lateWorkers';
import { load, loadShown } from '@/core/state/load';
import { takeOne } from '@/core/state/takeOne';
import { Toast } from '@/ui/overlays/Toast';

import { draftKeyOf } from './commentDrafts';
import { isBlockingOn, readCommentPage, SERVER_ERROR } from './commentRequests';
import * as api from './communityDetailApi';
import { communityDetailSlice, endsOf, type CommentWrite } from './communityDetailSlice';
import { keptCommentSaga } from './keptComments';

const { actions } = communityDetailSlice;

/** What a post's screen shows. Each is loaded by its `handle…LoadAction`, and the reader is told of a failure. */
const LOADS = {
  CommunityDetailData: api.fetchCommunityDetailData,
  CommunityDetailHotData: api.fetchCommunityDetailHotData,
  CommentData: readCommentPage,
  BestCommentData: api.fetchBestCommentData,
};

function loadOrTell(name: keyof typeof LOADS) {
  const [success, failure] = endsOf(name);
  const request = LOADS[name] as (query: api.PostKey) => Promise<unknown>;
  return function* (action: PayloadAction<api.PostKey & api.Reload>) {
    yield* load(request, success, (cause) => {
      const isMissing = cause.response?.status === 404; // The screen says so.
      if (!action.payload.isQuiet && !isMissing) Toast.show(SERVER_ERROR);
      return failure(cause);
    })(action);
  };
}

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
  for (const name of Object.keys(LOADS) as (keyof typeof LOADS)[])
    yield takeLatest(actions[`handle${name}LoadAction`], loadOrTell(name));
  yield takeLatest(
    actions.handleCommentDetailDataLoadAction,
    loadShown(api.fetchCommentDetailData, ...endsOf('CommentDetailData')),
  );
  yield fork(keptCommentSaga);

  // These workers are in `commentWorkers.ts` and `reactionWorkers.ts`, which come with the screens of posts.
  yield takeOne(actions.handleCommentSubmitRequestAction, runLateWorker, placeOf('new'));
  yield takeOne(actions.handleCommentEditSubmitRequestAction, runLateWorker, placeOf('edit'));
  yield takeOne(actions.handleCommentDeleteRequestAction, runLateWorker);
  yield takeOne(actions.handleContentReportRequestAction, runLateWorker);
  yield takeOne(actions.handleCommentReportRequestAction, runLateWorker);
  yield takeEvery(actions.handleCommentImageUploadAction, runLateWorker);
  yield takeEvery(actions.handleCommentPushRequestAction, runLateWorker);
  yield takeEvery(actions.handleContentLikeRequestAction, runLateWorker);
  yield takeEvery(actions.handleCommentLikeRequestAction, runLateWorker);

  yield takeLatest(
    [actions.handleContentReportSuccessAction, actions.handleCommentReportSuccessAction],
    confirmReport,
  );
}
