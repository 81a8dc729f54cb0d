import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import { call, fork, put, takeEvery, takeLatest } from 'redux-saga/effects';

import { toRequestFailure, type RequestFailure } from '@/core/api/requestFailure';
import { sendChange } from '@/core/api/sending';
import { sendSwitch, showTaps } from '@/core/api/sendSwitch';
import { load } from '@/core/state/load';
import { getStore } from '@/core/state/store';
import { takeLatestPer } from '@/core/state/takeLatestPer';
import { takeOne } from '@/core/state/takeOne';
import { serverWordsOr, tellFailure } from '@/ui/overlays/tellFailure';
import { Toast } from '@/ui/overlays/Toast';

import { isBlockingOn, readCommentPage, reloadComments, selectDetail, SERVER_ERROR } from './commentRequests';
import { commentWriteSaga, findRoot } from './commentWriteSaga';
import * as api from './communityDetailApi';
import {
  communityDetailSlice,
  type AlarmSwitch,
  type CommentLike,
  type ContentLike,
  type Confirmed,
} from './communityDetailSlice';
import type { CommunityDetailState as State } from './communityDetailState';
import { keptCommentSaga } from './keptComments';
import { postChangeAction } from './postChange';
import { isSamePost } from './postFacts';
import { commentLike } from './sentComment';
import type { YesNo } from './types';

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

/** Tells whether it was done. So is the reader if it was not, unless nobody has asked for it. */
function* settle(
  sending: () => Promise<unknown>,
  success: (answer: unknown) => UnknownAction,
  failure: (failure: RequestFailure) => UnknownAction,
  isAsked = true,
) {
  try {
    const answer: unknown = yield call(sending);
    yield put(success(answer));
    return true;
  } catch (thrown) {
    yield put(failure(toRequestFailure(thrown)));
    if (isAsked) tellFailure(thrown, serverWordsOr(SERVER_ERROR));
    return false;
  }
}

const report = <Target extends object>(
  request: (target: Target) => Promise<unknown>,
  success: (answer: unknown) => UnknownAction,
  failure: (failure: RequestFailure) => UnknownAction,
) =>
  function* ({ payload }: PayloadAction<Target & Confirmed>) {
    const sending = () => sendChange({ request: () => request(payload) });
    if (yield* settle(sending, success, failure)) payload.onDone?.();
  };

const opposite = (flag: YesNo): YesNo => (flag === 'Y' ? 'N' : 'Y');

const readPost = (post: api.PostKey) => api.fetchCommunityDetailData(post);

function* switchAlarm({ payload }: PayloadAction<AlarmSwitch>) {
  const { id, body, onDone } = payload;
  const { dispatch, getState } = getStore();
  const isInFront = () => isSamePost(getState().communityDetail.communityDetailData, id);
  const sending = () =>
    sendSwitch({
      thing: `alarm ${id}`,
      before: isInFront() && getState().communityDetail.isAlarmOn,
      wanted: body.push === 'Y',
      show: (isOn) => isInFront() && dispatch(actions.handleIsAlarmOnSetAction(isOn)),
      request: () => api.requestCommentPush(payload),
      isDone: async () => (await readPost(payload)).is_push === body.push,
    });
  const { handleCommentPushSuccessAction: success, handleCommentPushFailureAction: failure } = actions;
  if (yield* settle(sending, success, failure, !!onDone)) onDone?.();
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
      isDone: async () => (await readPost(payload)).is_like === body.is_like,
    });
  const { handleContentLikeSuccessAction: success, handleContentLikeFailureAction: failure } = actions;
  if (yield* settle(sending, success, failure)) yield put(postChangeAction({}));
}

function* sendCommentLike({ payload }: PayloadAction<CommentLike>) {
  const { type, contentId, commentId, body } = payload;
  const post = { type, id: contentId };
  const before: State = yield selectDetail();
  yield put(actions.handleLastCommentLikeDataSetAction(commentId));
  const sending = () =>
    sendSwitch({
      thing: `comment ${commentId}`,
      before: opposite(body.is_like),
      wanted: body.is_like,
      show: (is_like) =>
        getStore().dispatch(actions.handleCommentLikeSetAction({ ...payload, body: { is_like } })),
      wait: before.lastCommentLikeData === commentId ? COMMENT_LIKE_WAIT : 0,
      ...commentLike(post, findRoot(commentId, before), commentId, body),
    });
  const { handleCommentLikeSuccessAction: success, handleCommentLikeFailureAction: failure } = actions;
  yield* settle(sending, success, failure);
  const isStillThere = yield* reloadComments({ ...payload, commentId: undefined }, before);
  if (isStillThere && before.bestCommentData.infos?.length)
    yield put(actions.handleBestCommentDataLoadAction({ ...post, isQuiet: true }));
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
  yield takeOne(
    actions.handleContentReportRequestAction,
    report(
      api.requestContentReport,
      actions.handleContentReportSuccessAction,
      actions.handleContentReportFailureAction,
    ),
  );
  yield takeOne(
    actions.handleCommentReportRequestAction,
    report(
      api.requestCommentReport,
      actions.handleCommentReportSuccessAction,
      actions.handleCommentReportFailureAction,
    ),
  );
  yield takeLatest(
    [actions.handleContentReportSuccessAction, actions.handleCommentReportSuccessAction],
    confirmReport,
  );

  yield takeEvery(
    [
      actions.handleCommunityDetailDataSuccessAction,
      actions.handleCommentDataSuccessAction,
      actions.handleBestCommentDataSuccessAction,
      actions.handleCommentDetailDataSuccessAction,
    ],
    showTaps,
  );
  // A tap on another post or comment must not cancel this one's.
  yield takeLatestPer(actions.handleCommentPushRequestAction, ({ id }) => Number(id), switchAlarm);
  yield takeLatestPer(actions.handleContentLikeRequestAction, ({ id }) => Number(id), likePost);
  yield takeLatestPer(actions.handleCommentLikeRequestAction, ({ commentId }) => commentId, sendCommentLike);
}
