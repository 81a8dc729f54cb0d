import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import { call, delay, fork, put, race, take, takeLatest } from 'redux-saga/effects';

import { toRequestFailure, type RequestFailure } from '@/core/api/requestFailure';
import { sendChange } from '@/core/api/sending';
import { load } from '@/core/state/load';
import { takeLatestPer } from '@/core/state/takeLatestPer';
import { takeOne } from '@/core/state/takeOne';
import { serverWordsOr, tellFailure } from '@/ui/overlays/tellFailure';
import { Toast } from '@/ui/overlays/Toast';

import { isBlockingOn, readCommentPage, reloadComments, selectDetail, SERVER_ERROR } from './commentRequests';
import { commentWriteSaga, findRoot } from './commentWriteSaga';
import * as api from './communityDetailApi';
import { communityDetailSlice, type CommentLike, type ContentLike, type Ends } from './communityDetailSlice';
import type { CommunityDetailState as State } from './communityDetailState';
import { keptCommentSaga } from './keptComments';
import { postChangeAction } from './postChange';
import { isSamePost } from './postFacts';
import { likeComment } from './sentComment';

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

const tellRefusal = (failure: unknown) => tellFailure(failure, serverWordsOr(SERVER_ERROR));

/** Sends what a tap has chosen. A screen that waits for the end is told, and so is the reader if it has failed. */
const sendChoice = <Choice extends object>(
  request: (choice: Choice) => Promise<unknown>,
  success: (answer: unknown) => UnknownAction,
  failure: (failure: RequestFailure) => UnknownAction,
  isDone?: (choice: Choice) => Promise<boolean>,
) =>
  function* ({ payload }: PayloadAction<Choice & Ends>) {
    const { onDone, onFailed, ...rest } = payload;
    const choice = rest as unknown as Choice;
    try {
      const change = { request: () => request(choice), isDone: isDone && (() => isDone(choice)) };
      const answer: unknown = yield call(sendChange<unknown>, change);
      yield put(success(answer));
      onDone?.();
    } catch (thrown) {
      yield put(failure(toRequestFailure(thrown)));
      if (!onDone && !onFailed) return;
      onFailed?.();
      tellRefusal(thrown);
    }
  };

const readPost = (post: api.PostKey) => api.fetchCommunityDetailData(post);

/** The reducer has moved the count. A reload during the wait brings the old one, so the copy is put back. */
function* likePost({ payload }: PayloadAction<ContentLike>) {
  const { onFailed, ...like } = payload;
  const { communityDetailData: liked }: State = yield selectDetail();
  yield delay(POST_LIKE_WAIT);
  try {
    const answer: unknown = yield call(sendChange<unknown>, {
      request: () => api.requestContentLike(like),
      isDone: async () => (await readPost(like)).is_like === like.body.is_like,
    });
    yield put(actions.handleContentLikeSuccessAction(answer));
    const { communityDetailData: held }: State = yield selectDetail();
    if (isSamePost(held, liked.id_contents)) yield put(actions.handleCommunityDetailDataSetAction(liked));
    yield put(postChangeAction({}));
  } catch (thrown) {
    yield put(actions.handleContentLikeFailureAction(toRequestFailure(thrown)));
    yield put(actions.handleContentLikeUndoAction(like));
    onFailed?.();
    tellRefusal(thrown);
  }
}

function* sendCommentLike({ payload }: PayloadAction<CommentLike>) {
  const { type, contentId, commentId, body } = payload;
  const before: State = yield selectDetail();
  yield put(actions.handleLastCommentLikeDataSetAction(commentId));
  if (before.lastCommentLikeData === commentId) {
    // A tap on another comment ends the wait, or that one's reload would still show this like as it was.
    yield race([delay(COMMENT_LIKE_WAIT), take(actions.handleLastCommentLikeDataSetAction.match)]);
  }
  try {
    const place = [{ type, id: contentId }, findRoot(commentId, before), commentId] as const;
    const answer: unknown = yield call(likeComment, ...place, body);
    yield put(actions.handleCommentLikeSuccessAction(answer));
    const isStillThere = yield* reloadComments({ ...payload, commentId: undefined }, before);
    if (isStillThere && before.bestCommentData.infos?.length)
      yield put(actions.handleBestCommentDataLoadAction({ type, id: contentId, isQuiet: true }));
  } catch (thrown) {
    yield put(actions.handleCommentLikeFailureAction(toRequestFailure(thrown)));
    yield put(actions.handleCommentLikeUndoAction(payload));
    tellRefusal(thrown);
    yield* reloadComments(payload, before);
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
  yield fork(keptCommentSaga);
  yield takeLatest(
    actions.handleCommentPushRequestAction,
    sendChoice(
      api.requestCommentPush,
      actions.handleCommentPushSuccessAction,
      actions.handleCommentPushFailureAction,
      async ({ body, ...post }) => (await readPost(post)).is_push === body.push,
    ),
  );
  yield takeOne(
    actions.handleContentReportRequestAction,
    sendChoice(
      api.requestContentReport,
      actions.handleContentReportSuccessAction,
      actions.handleContentReportFailureAction,
    ),
  );
  yield takeOne(
    actions.handleCommentReportRequestAction,
    sendChoice(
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
  yield takeLatestPer(actions.handleCommentLikeRequestAction, ({ commentId }) => commentId, sendCommentLike);
}
