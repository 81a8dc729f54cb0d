import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import { Keyboard } from 'react-native';
import { call, put, select, takeEvery, takeLatest } from 'redux-saga/effects';

import { getRefusal, toRequestFailure, type RequestFailure } from '@/core/api/requestFailure';
import { callThroughLogin } from '@/core/session/callThroughLogin';
import type { RootState } from '@/core/state/store';
import { takeLatestPer } from '@/core/state/takeLatestPer';
import { Toast } from '@/ui/overlays/Toast';
import { UPLOAD_FAILED } from '@/ui/pictures/uploadFailed';

import { draftKeyOf, type CommentPhoto } from './commentDrafts';
import { readCommentPage, reloadComments, selectDetail, SERVER_ERROR } from './commentRequests';
import * as api from './communityDetailApi';
import {
  communityDetailSlice,
  withReplies,
  type CommentChange,
  type CommentWrite,
  type PhotoUpload,
} from './communityDetailSlice';
import { SUSPENDED, type CommunityDetailState as State } from './communityDetailState';
import { refreshOwnActivity } from './postChange';
import { requestImageUpload } from './postingApi';
import type { PostId } from './types';

const { actions } = communityDetailSlice;

const SCROLL_WAIT = 300;

/** Of a suspension the refusal's body is kept: the screens show its message. */
export function toWriteFailure(thrown: unknown): RequestFailure {
  const body = getRefusal(thrown)?.data;
  return body?.error_code === SUSPENDED ? { message: '', ...body } : toRequestFailure(thrown);
}

type Done = '작성' | '수정' | '삭제';

const confirmChange = (done: Done) => Toast.show(`댓글이 ${done}되었습니다.`);

/** Says why, in the server's words if it gave any, and shows what now holds there. */
function* explainFailure(
  thrown: unknown,
  done: Done,
  change: Parameters<typeof reloadComments>[0],
  before: State,
) {
  const refusal = getRefusal(thrown);
  // The login and the notice of the suspension say it themselves.
  if (refusal?.status === 401 || refusal?.data?.error_code === SUSPENDED) return;
  Toast.show(
    refusal
      ? refusal.data?.message || SERVER_ERROR
      : `서버와 연결이 끊겼습니다.\n댓글이 ${done}되었는지 확인해 주세요.`,
  );
  yield* reloadComments(change, before);
}

type Writing = {
  kind: 'new' | 'edit';
  done: Done;
  request: typeof api.requestCommentSubmit;
  success: (answer: unknown) => UnknownAction;
  failure: (failure: RequestFailure) => UnknownAction;
};

/** Whether the list now holds what was sent. A new comment may stand on another of its pages. */
async function hasArrived(kind: Writing['kind'], write: CommentWrite, { communityDetail, auth }: RootState) {
  const { type, contentId: id, commentId, order, body } = write;
  const { infos, current_page: pageNum } = communityDetail[commentId ? 'commentDetailData' : 'commentData'];
  if (!infos) return false;
  const page = await (commentId
    ? api.fetchCommentDetailData({ type, id, commentId })
    : readCommentPage({ type, id, order, pageNum }));
  const known = new Set(withReplies(infos).map((comment) => comment.id_comment_info));
  return withReplies(page.infos).some(
    ({ id_comment_info, id_user, comment }) =>
      id_user === auth.userId &&
      comment === body.comment &&
      (kind === 'edit' ? id_comment_info === Number(body.id_comment_info) : !known.has(id_comment_info)),
  );
}

/** An answer that is lost on its way does not mean that nothing was saved. */
async function sendComment({ kind, request }: Writing, write: CommentWrite, state: RootState) {
  try {
    return await request({ type: write.type, id: write.contentId, body: write.body });
  } catch (failure) {
    if (getRefusal(failure) || !(await hasArrived(kind, write, state).catch(() => false))) throw failure;
    return {};
  }
}

const writeComment = (task: Writing) =>
  function* ({ payload }: PayloadAction<CommentWrite>) {
    const { order, type, contentId, commentId: rootId, body, scrollToEnd } = payload;
    const state: RootState = yield select((all: RootState) => all);
    const before = state.communityDetail;
    const draftKey = draftKeyOf({ contentId, rootId }, task.kind);
    // A second tap can come before the button has gone.
    if (before.commentDrafts[draftKey]?.isSending) return;
    yield put(actions.handleCommentChangeAction({ draftKey, change: { isSending: true } }));

    const change = { order, type, contentId, mainCommentId: rootId, commentId: body.id_comment_info };
    try {
      const answer: unknown = yield call(sendComment, task, payload, state);
      yield put(task.success(answer));
      yield put(actions.handleCommentDraftClearAction(draftKey));
      const { auth }: RootState = yield select((all: RootState) => all);
      if (auth.userId !== state.auth.userId) return;
      refreshOwnActivity();
      const isStillThere = yield* reloadComments(change, before);
      // Who comments is told of the comments that follow.
      yield put(actions.handleCommentPushRequestAction({ type, id: contentId, body: { push: 'Y' } }));
      confirmChange(task.done);
      if (!isStillThere) return;
      yield put(actions.handleIsAlarmOnSetAction(true));
      Keyboard.dismiss();
      if (scrollToEnd) setTimeout(scrollToEnd, SCROLL_WAIT);
    } catch (thrown) {
      yield put(task.failure(toWriteFailure(thrown)));
      const { commentDrafts }: State = yield selectDetail();
      // It has gone with its member.
      if (!commentDrafts[draftKey]) return;
      yield put(actions.handleCommentChangeAction({ draftKey, change: { isSending: false } }));
      yield* explainFailure(thrown, task.done, change, before);
    }
  };

/** An edit of the comment has nothing to change any more. */
function* dropEditsOf(commentId: PostId) {
  const { commentDrafts }: State = yield selectDetail();
  for (const [draftKey, { editedId }] of Object.entries(commentDrafts)) {
    if (editedId === Number(commentId)) yield put(actions.handleCommentDraftClearAction(draftKey));
  }
}

function* deleteComment({ payload }: PayloadAction<CommentChange>) {
  const { type, contentId, commentId } = payload;
  const before: State = yield selectDetail();
  try {
    const answer: unknown = yield call(api.requestCommentDelete, { type, id: contentId, commentId });
    yield put(actions.handleCommentDeleteSuccessAction(answer));
    refreshOwnActivity();
    yield* dropEditsOf(commentId);
    yield* reloadComments(payload, before);
    confirmChange('삭제');
  } catch (thrown) {
    yield put(actions.handleCommentDeleteFailureAction(toRequestFailure(thrown)));
    yield* explainFailure(thrown, '삭제', payload, before);
  }
}

/** The answer, good or bad, concerns the draft only while it still has the photo that was sent. */
function* uploadPhoto({ payload }: PayloadAction<PhotoUpload>): Generator {
  const { target: draftKey, imagePath, type, body } = payload;
  const selectIsWanted = ({ communityDetail }: RootState) =>
    communityDetail.commentDrafts[draftKey]?.photo.imagePath === imagePath;
  const setPhoto = (photo: CommentPhoto) =>
    actions.handleCommentChangeAction({ draftKey, change: { photo } });

  if (!(yield select(selectIsWanted))) return;
  try {
    const photo = yield* callThroughLogin(requestImageUpload, { type: Number(type), body });
    if (!photo?.id_image) throw new Error('The reply has no image id.');
    yield put(actions.handleCommentImageUploadSuccessAction(photo));
    if (yield select(selectIsWanted)) yield put(setPhoto({ imagePath, imageId: photo.id_image }));
  } catch (thrown) {
    yield put(actions.handleCommentImageUploadFailureAction(toRequestFailure(thrown)));
    if (!(yield select(selectIsWanted))) return;
    yield put(setPhoto({}));
    Toast.show(UPLOAD_FAILED);
  }
}

export function* commentWriteSaga() {
  // What is sent under one post does not wait for what is sent under another.
  yield takeEvery(
    actions.handleCommentSubmitRequestAction,
    writeComment({
      kind: 'new',
      done: '작성',
      request: api.requestCommentSubmit,
      success: actions.handleCommentSubmitSuccessAction,
      failure: actions.handleCommentSubmitFailureAction,
    }),
  );
  yield takeEvery(
    actions.handleCommentEditSubmitRequestAction,
    writeComment({
      kind: 'edit',
      done: '수정',
      request: api.requestCommentEdit,
      success: actions.handleCommentEditSubmitSuccessAction,
      failure: actions.handleCommentEditSubmitFailureAction,
    }),
  );
  yield takeLatest(actions.handleCommentDeleteRequestAction, deleteComment);
  yield takeLatestPer(actions.handleCommentImageUploadAction, ({ target }) => target, uploadPhoto);
}
