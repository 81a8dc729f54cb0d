import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import { call, delay, put, race, take } from 'redux-saga/effects';

import { toRequestFailure, type RequestFailure } from '@/core/api/requestFailure';
import { sendChange } from '@/core/api/sending';
import { provideWorker } from '@/core/state/lateWorkers';
import { serverWordsOr, tellFailure } from '@/ui/overlays/tellFailure';

import { reloadComments, selectDetail, SERVER_ERROR } from './commentRequests';
import { findRoot } from './commentWorkers';
import * as api from './communityDetailApi';
import { communityDetailSlice, type CommentLike, type ContentLike, type Ends } from './communityDetailSlice';
import type { CommunityDetailState as State } from './communityDetailState';
import { postChangeAction } from './postChange';
import { isSamePost } from './postFacts';
import { likeComment } from './sentComment';

const { actions } = communityDetailSlice;

/** Taps on a like that follow each other within these times send one request. */
const POST_LIKE_WAIT = 1500;
const COMMENT_LIKE_WAIT = 500;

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

provideWorker(
  actions.handleCommentPushRequestAction,
  sendChoice(
    api.requestCommentPush,
    actions.handleCommentPushSuccessAction,
    actions.handleCommentPushFailureAction,
    async ({ body, ...post }) => (await readPost(post)).is_push === body.push,
  ),
);
provideWorker(
  actions.handleContentReportRequestAction,
  sendChoice(
    api.requestContentReport,
    actions.handleContentReportSuccessAction,
    actions.handleContentReportFailureAction,
  ),
);
provideWorker(
  actions.handleCommentReportRequestAction,
  sendChoice(
    api.requestCommentReport,
    actions.handleCommentReportSuccessAction,
    actions.handleCommentReportFailureAction,
  ),
);
provideWorker(actions.handleContentLikeRequestAction, likePost);
provideWorker(actions.handleCommentLikeRequestAction, sendCommentLike);
