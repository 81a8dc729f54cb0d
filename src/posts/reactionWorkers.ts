import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import type { Task } from 'redux-saga';
import { call, cancel, put, takeEvery } from 'redux-saga/effects';

import { toRequestFailure, type RequestFailure } from '@/core/api/requestFailure';
import { sendChange } from '@/core/api/sending';
import { OVERTAKEN, showAndSendSwitchChange, restoreUnconfirmedSwitches } from '@/core/api/sendSwitch';
import { registerLazyWorker } from '@/core/state/lazyWorkers';
import { getStore } from '@/core/state/store';
import { createRefusalMessage, showFailure } from '@/ui/overlays/showFailure';

import { reloadComments, selectCommunityDetail, SERVER_ERROR_TEXT } from './commentRequests';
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

// Likes and the notification bell change at once when they are tapped. The request follows later: see
// `showAndSendSwitchChange`.

const { actions } = communityDetailSlice;

/**
 * Milliseconds from a tap on a post's like to its request. If the user taps again meanwhile, only the last tap is sent.
 */
const POST_LIKE_DELAY = 1500;
/** Milliseconds from a repeated tap on a comment's like to its request. The first tap is sent at once. */
const COMMENT_LIKE_DELAY = 500;

const POST_AND_COMMENTS_LOADED = [
  actions.handleCommunityDetailDataSuccessAction,
  actions.handleCommentDataSuccessAction,
  actions.handleBestCommentDataSuccessAction,
  actions.handleCommentDetailDataSuccessAction,
];

type ResultActions = [
  success: (answer: unknown) => UnknownAction,
  failure: (failure: RequestFailure) => UnknownAction,
];

/** Runs `send`, dispatches the success or failure action, and returns how the request has ended. */
function* sendAndDispatch(
  send: () => Promise<unknown>,
  [success, failure]: ResultActions,
  { showsFailure = true } = {},
) {
  // The post or its comments may reload during the request, and still show the old like or bell. Then show the new one
  // again.
  const loadListener: Task = yield takeEvery(POST_AND_COMMENTS_LOADED, restoreUnconfirmedSwitches);
  try {
    const answer: unknown = yield call(send);
    // The user has tapped the same like or bell again, and only the last tap is sent.
    if (answer === OVERTAKEN) return OVERTAKEN;
    yield put(success(answer));
    return 'done';
  } catch (thrown) {
    yield put(failure(toRequestFailure(thrown)));
    if (showsFailure) showFailure(thrown, createRefusalMessage(SERVER_ERROR_TEXT));
    return 'failed';
  } finally {
    yield cancel(loadListener);
  }
}

/**
 * Call this after a like or the bell was sent. If the post is loading at the moment, the answer may still contain
 * the old like or bell. So this requests the post again.
 */
function* reloadPostIfLoading({ type, id }: api.PostKey) {
  const { isCommunityDetailDataFetching: isLoading, commentedPostId }: State = yield selectCommunityDetail();
  if (isLoading && commentedPostId === Number(id))
    yield put(actions.handleCommunityDetailDataLoadAction({ type, id, isQuiet: true }));
}

/** Makes the worker that reports a post or a comment to the service's moderators. */
const createReportWorker = <Target extends object>(
  request: (target: Target) => Promise<unknown>,
  resultActions: ResultActions,
) =>
  function* ({ payload }: PayloadAction<Target & WithOnDone>) {
    const sendReport = () => sendChange(() => request(payload));
    const result = yield* sendAndDispatch(sendReport, resultActions);
    if (result === 'done') payload.onDone?.();
  };

const toOpposite = (flag: YesNo): YesNo => (flag === 'Y' ? 'N' : 'Y');

/** Switches the notifications about a post's new comments on or off. The screen shows their state as a bell. */
function* switchAlarmWorker({ payload }: PayloadAction<AlarmSwitch>) {
  const { id, body, onDone } = payload;
  const { dispatch, getState } = getStore();
  const getDetail = () => getState().communityDetail;
  const isPostInStore = () => isSamePost(getDetail().communityDetailData, id);

  /** Shows the bell of this post as on or off. */
  function updateBell(isOn: boolean): void {
    if (!isPostInStore()) return;
    // The store has this state twice: in the post (`is_push`) and as `isAlarmOn`. Both must change.
    const is_push = isOn ? 'Y' : 'N';
    dispatch(actions.handleCommunityDetailDataSetAction({ ...getDetail().communityDetailData, is_push }));
    dispatch(actions.handleIsAlarmOnSetAction(isOn));
  }

  /** Shows the new state of the bell, and sends it. */
  const sendAlarmSwitch = () =>
    showAndSendSwitchChange({
      switchId: `alarm ${id}`,
      previousValue: isPostInStore() && getDetail().isAlarmOn,
      newValue: body.push === 'Y',
      show: updateBell,
      request: () => api.requestCommentPush(payload),
    });
  const result = yield* sendAndDispatch(
    sendAlarmSwitch,
    [actions.handleCommentPushSuccessAction, actions.handleCommentPushFailureAction],
    // Only a tap on the bell has `onDone`. A new comment also switches the notifications on, but shows no failure.
    { showsFailure: !!onDone },
  );
  // `onDone` shows a message about "this post". If another post is open now, it would be wrong.
  if (result === 'done' && isPostInStore()) onDone?.();
  yield* reloadPostIfLoading(payload);
}

/** Shows the new like of a post at once, and sends it after a delay. `payload.body` has the new value. */
function* likePostWorker({ payload }: PayloadAction<ContentLike>) {
  const { id, body, onUndone } = payload;
  const sendLike = () =>
    showAndSendSwitchChange({
      switchId: `post ${id}`,
      previousValue: toOpposite(body.is_like),
      newValue: body.is_like,
      show: (is_like) => {
        getStore().dispatch(actions.handleContentLikeSetAction({ id, is_like }));
        // If the request fails, `showAndSendSwitchChange` calls `show` again with the previous value.
        const isUndone = is_like !== body.is_like;
        if (isUndone) onUndone?.();
      },
      delay: POST_LIKE_DELAY,
      request: () => api.requestContentLike(payload),
    });
  const result = yield* sendAndDispatch(sendLike, [
    actions.handleContentLikeSuccessAction,
    actions.handleContentLikeFailureAction,
  ]);
  if (result === 'done') yield put(postChangeAction({}));
  yield* reloadPostIfLoading(payload);
}

/** Shows the new like of a comment at once, sends it, and then reloads the comments. */
function* likeCommentWorker({ payload }: PayloadAction<CommentLike>) {
  const { type, contentId, commentId, body } = payload;
  const stateBeforeRequest: State = yield selectCommunityDetail();
  const isRepeatedTap = stateBeforeRequest.lastCommentLikeData === commentId;
  yield put(actions.handleLastCommentLikeDataSetAction(commentId));
  const sendLike = () =>
    showAndSendSwitchChange({
      switchId: `comment ${commentId}`,
      previousValue: toOpposite(body.is_like),
      newValue: body.is_like,
      show: (is_like) =>
        getStore().dispatch(actions.handleCommentLikeSetAction({ ...payload, body: { is_like } })),
      delay: isRepeatedTap ? COMMENT_LIKE_DELAY : 0,
      request: () => api.requestCommentLike({ type, contentId, commentId, body }),
    });
  const result = yield* sendAndDispatch(sendLike, [
    actions.handleCommentLikeSuccessAction,
    actions.handleCommentLikeFailureAction,
  ]);
  if (result === OVERTAKEN) return;

  // A like can turn any comment into one of the best comments, so reload the list of best comments after every like.
  // Without a `commentId`, `reloadComments` leaves that to this function.
  const isStillOpen = yield* reloadComments({ ...payload, commentId: undefined }, stateBeforeRequest);
  if (isStillOpen && stateBeforeRequest.bestCommentData.infos?.length)
    yield put(actions.handleBestCommentDataLoadAction({ type, id: contentId, isQuiet: true }));
}

export const reportPostAction = registerLazyWorker(
  actions.handleContentReportRequestAction,
  createReportWorker(api.requestContentReport, [
    actions.handleContentReportSuccessAction,
    actions.handleContentReportFailureAction,
  ]),
);
export const reportCommentAction = registerLazyWorker(
  actions.handleCommentReportRequestAction,
  createReportWorker(api.requestCommentReport, [
    actions.handleCommentReportSuccessAction,
    actions.handleCommentReportFailureAction,
  ]),
);
export const switchAlarmAction = registerLazyWorker(
  actions.handleCommentPushRequestAction,
  switchAlarmWorker,
);
export const likePostAction = registerLazyWorker(actions.handleContentLikeRequestAction, likePostWorker);
export const likeCommentAction = registerLazyWorker(
  actions.handleCommentLikeRequestAction,
  likeCommentWorker,
);
