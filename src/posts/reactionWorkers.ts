import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import type { Task } from 'redux-saga';
import { call, cancel, put, takeEvery } from 'redux-saga/effects';

import { toRequestFailure, type RequestFailure } from '@/core/api/requestFailure';
import { sendChange } from '@/core/api/sending';
import { OVERTAKEN, sendSwitch, reapplyPendingTaps } from '@/core/api/sendSwitch';
import { withLazyWorker } from '@/core/state/lazyWorkers';
import { getStore } from '@/core/state/store';
import { serverMessageOr, showFailure } from '@/ui/overlays/showFailure';

import { reloadComments, selectCommunityDetail, SERVER_ERROR } from './commentRequests';
import * as api from './communityDetailApi';
import {
  communityDetailSlice,
  type AlarmSwitch,
  type CommentLike,
  type ContentLike,
  type WithOnDone,
} from './communityDetailSlice';
import type { CommunityDetailState as State } from './communityDetailState';
import { postChangeAction } from './postChange';
import { isSamePost } from './postFacts';
import type { YesNo } from './types';

const { actions } = communityDetailSlice;

/** Taps on a like that follow each other within these times send one request. */
const POST_LIKE_WAIT = 1500;
const COMMENT_LIKE_WAIT = 500;

const LOADED = [
  actions.handleCommunityDetailDataSuccessAction,
  actions.handleCommentDataSuccessAction,
  actions.handleBestCommentDataSuccessAction,
  actions.handleCommentDetailDataSuccessAction,
];

type Ends = [
  success: (answer: unknown) => UnknownAction,
  failure: (failure: RequestFailure) => UnknownAction,
];

/** Tells how it ended. The reader is told of a failure, unless nobody has asked for it. */
function* settle(sending: () => Promise<unknown>, [success, failure]: Ends, isAsked = true) {
  // What loads meanwhile may have been read before the server got the tap.
  const whileSending: Task = yield takeEvery(LOADED, reapplyPendingTaps);
  try {
    const answer: unknown = yield call(sending);
    if (answer === OVERTAKEN) return OVERTAKEN;
    yield put(success(answer));
    return 'done';
  } catch (thrown) {
    yield put(failure(toRequestFailure(thrown)));
    if (isAsked) showFailure(thrown, serverMessageOr(SERVER_ERROR));
    return 'failed';
  } finally {
    yield cancel(whileSending);
  }
}

/** A post that is still loading was asked for before the tap arrived, and its answer may bring the old state back. */
function* askAnew({ type, id }: api.PostKey) {
  const { isCommunityDetailDataFetching: isLoading, commentedPostId }: State = yield selectCommunityDetail();
  if (isLoading && commentedPostId === Number(id))
    yield put(actions.handleCommunityDetailDataLoadAction({ type, id, isQuiet: true }));
}

const report = <Target extends object>(request: (target: Target) => Promise<unknown>, ends: Ends) =>
  function* ({ payload }: PayloadAction<Target & WithOnDone>) {
    const end = yield* settle(() => sendChange(() => request(payload)), ends);
    if (end === 'done') payload.onDone?.();
  };

const opposite = (flag: YesNo): YesNo => (flag === 'Y' ? 'N' : 'Y');

function* switchAlarm({ payload }: PayloadAction<AlarmSwitch>) {
  const { id, body, onDone } = payload;
  const { dispatch, getState } = getStore();
  const detail = () => getState().communityDetail;
  const isInFront = () => isSamePost(detail().communityDetailData, id);

  function show(isOn: boolean): void {
    if (!isInFront()) return;
    // The bell follows the post whenever that changes its mind.
    const is_push = isOn ? 'Y' : 'N';
    dispatch(actions.handleCommunityDetailDataSetAction({ ...detail().communityDetailData, is_push }));
    dispatch(actions.handleIsAlarmOnSetAction(isOn));
  }

  const sending = () =>
    sendSwitch({
      thing: `alarm ${id}`,
      before: isInFront() && detail().isAlarmOn,
      wanted: body.push === 'Y',
      show,
      request: () => api.requestCommentPush(payload),
    });
  const end = yield* settle(
    sending,
    [actions.handleCommentPushSuccessAction, actions.handleCommentPushFailureAction],
    !!onDone,
  );
  // The notice speaks of this post.
  if (end === 'done' && isInFront()) onDone?.();
  yield* askAnew(payload);
}

function* likePost({ payload }: PayloadAction<ContentLike>) {
  const { id, body, onUndone } = payload;
  const sending = () =>
    sendSwitch({
      thing: `post ${id}`,
      before: opposite(body.is_like),
      wanted: body.is_like,
      show: (is_like) => {
        getStore().dispatch(actions.handleContentLikeSetAction({ id, is_like }));
        if (is_like !== body.is_like) onUndone?.();
      },
      wait: POST_LIKE_WAIT,
      request: () => api.requestContentLike(payload),
    });
  const end = yield* settle(sending, [
    actions.handleContentLikeSuccessAction,
    actions.handleContentLikeFailureAction,
  ]);
  if (end === 'done') yield put(postChangeAction({}));
  yield* askAnew(payload);
}

function* sendCommentLike({ payload }: PayloadAction<CommentLike>) {
  const { type, contentId, commentId, body } = payload;
  const post = { type, id: contentId };
  const before: State = yield selectCommunityDetail();
  yield put(actions.handleLastCommentLikeDataSetAction(commentId));
  const sending = () =>
    sendSwitch({
      thing: `comment ${commentId}`,
      before: opposite(body.is_like),
      wanted: body.is_like,
      show: (is_like) =>
        getStore().dispatch(actions.handleCommentLikeSetAction({ ...payload, body: { is_like } })),
      wait: before.lastCommentLikeData === commentId ? COMMENT_LIKE_WAIT : 0,
      request: () => api.requestCommentLike({ type, contentId, commentId, body }),
    });
  const end = yield* settle(sending, [
    actions.handleCommentLikeSuccessAction,
    actions.handleCommentLikeFailureAction,
  ]);
  if (end === OVERTAKEN) return;
  const isStillThere = yield* reloadComments({ ...payload, commentId: undefined }, before);
  if (isStillThere && before.bestCommentData.infos?.length)
    yield put(actions.handleBestCommentDataLoadAction({ ...post, isQuiet: true }));
}

export const reportPostAction = withLazyWorker(
  actions.handleContentReportRequestAction,
  report(api.requestContentReport, [
    actions.handleContentReportSuccessAction,
    actions.handleContentReportFailureAction,
  ]),
);
export const reportCommentAction = withLazyWorker(
  actions.handleCommentReportRequestAction,
  report(api.requestCommentReport, [
    actions.handleCommentReportSuccessAction,
    actions.handleCommentReportFailureAction,
  ]),
);
export const switchAlarmAction = withLazyWorker(actions.handleCommentPushRequestAction, switchAlarm);
export const likePostAction = withLazyWorker(actions.handleContentLikeRequestAction, likePost);
export const likeCommentAction = withLazyWorker(actions.handleCommentLikeRequestAction, sendCommentLike);
