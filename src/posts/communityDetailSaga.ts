import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import { Keyboard } from 'react-native';
import { call, delay, put, race, select, take, takeLatest } from 'redux-saga/effects';

import { getRefusal, toRequestFailure, type RequestFailure } from '@/core/api/requestFailure';
import { dataOf } from '@/core/api/requests';
import { load } from '@/core/state/load';
import type { RootState } from '@/core/state/store';
import { takeLatestPer } from '@/core/state/takeLatestPer';
import { getRemoteBooleanValue } from '@/integrations/firebase/firebaseService';
import { Toast } from '@/ui/overlays/Toast';

import { filterCommentsFromBlockedComments, filterCommentsFromBlockedUsers, readBlockList } from './blocks';
import * as api from './communityDetailApi';
import {
  communityDetailSlice,
  type CommentChange,
  type CommentLike,
  type CommentWrite,
  type ContentLike,
  type PhotoUpload,
} from './communityDetailSlice';
import {
  PHOTO_FIELD,
  SUSPENDED,
  type CommunityDetailState as State,
  type UploadedPhoto,
} from './communityDetailState';
import { isSamePost } from './postFacts';
import { requestImageUpload } from './postingApi';
import { refreshOwnActivity } from './refreshOwnActivity';
import type { CommentPage, PostId } from './types';

const { actions } = communityDetailSlice;

const SERVER_ERROR = '서버 오류';
/** Taps on a like that follow each other within these times send one request. */
const POST_LIKE_WAIT = 1500;
const COMMENT_LIKE_WAIT = 500;
const SCROLL_WAIT = 300;

type Request<Input, Data> = (input: Input) => Promise<{ data?: { data?: Data } }>;
type Failure = (failure: RequestFailure) => UnknownAction;

const selectDetail = () => select((state: RootState) => state.communityDetail);

const isBlockingOn = () => getRemoteBooleanValue('block_user_feature');

/** Rejects unless the reply holds a record or a list. */
const reading =
  <Input, Data>(request: Request<Input, Data>) =>
  async (input: Input) => {
    const data = dataOf(await request(input));
    if (typeof data !== 'object' || !data) throw new Error('The reply has no record.');
    return data;
  };

/** The `data` of a write may be anything, or missing. */
const writing =
  <Input>(request: Request<Input, unknown>) =>
  async (input: Input) => {
    const reply = await request(input);
    if (reply instanceof Error) throw reply;
    return reply.data?.data;
  };

const withErrorToast =
  (failure: Failure): Failure =>
  (cause) => {
    Toast.show(SERVER_ERROR);
    return failure(cause);
  };

async function readHotPosts(post: api.PostKey) {
  const posts = await reading(api.fetchCommunityDetailHotData)(post);
  return Array.isArray(posts) ? posts : [];
}

/** The lists are read after the page has arrived, so that a block made just before the reload counts. */
async function readCommentPage(query: api.CommentPageQuery): Promise<CommentPage> {
  const page = await reading(api.fetchCommentData)(query);
  if (!isBlockingOn() || !page.infos) return page;
  const ofOthers = filterCommentsFromBlockedUsers(page.infos, await readBlockList('blockedUsers'));
  return {
    ...page,
    infos: filterCommentsFromBlockedComments(ofOthers, await readBlockList('blockedComments')),
  };
}

/** The reader has opened another post during the request. A reload would take that one's comments away. */
function* hasMovedOn(before: State) {
  const now: State = yield selectDetail();
  return now.commentedPostId !== before.commentedPostId;
}

function* reloadComments(change: Omit<CommentChange, 'commentId'>, before: State) {
  const { order, type, contentId: id, mainCommentId } = change;
  if (yield* hasMovedOn(before)) return;
  const pageNum = before.commentData.current_page;
  yield put(actions.handleCommentDataLoadAction({ order, type, id, pageNum }));
  if (mainCommentId)
    yield put(actions.handleCommentDetailDataLoadAction({ type, id, commentId: mainCommentId }));
}

/** A best comment stands on the screen twice. Its card must not keep what was changed or deleted. */
function* reloadBestComments(
  { type, contentId }: CommentWrite | CommentChange,
  changedId: PostId,
  before: State,
) {
  const isBest = before.bestCommentData.infos?.some(
    ({ id_comment_info }) => id_comment_info === Number(changedId),
  );
  if (isBest && !(yield* hasMovedOn(before)))
    yield put(actions.handleBestCommentDataLoadAction({ type, id: contentId }));
}

function* refreshAfterWrite({ order, type, contentId, commentId }: CommentWrite, before: State) {
  yield* reloadComments({ order, type, contentId, mainCommentId: commentId }, before);
  yield put(commentId ? actions.handleDetailCommentChangeAction('') : actions.handleCommentChangeAction(''));
  yield put(
    actions.handleCommentImageDataResetAction({
      target: PHOTO_FIELD[commentId ? 'detailComment' : 'comment'],
    }),
  );
  // Who comments is told of the comments that follow.
  yield put(actions.handleCommentPushRequestAction({ type, id: contentId, body: { push: 'Y' } }));
  yield put(actions.handleIsAlarmOnSetAction(true));
  yield put(actions.handleIsCommentEditingSetAction(false));
  Keyboard.dismiss();
}

/** Of a suspension the refusal's body is kept: the screens show its message. */
export function toWriteFailure(thrown: unknown): RequestFailure {
  const body = getRefusal(thrown)?.data;
  return body?.error_code === SUSPENDED ? { message: '', ...body } : toRequestFailure(thrown);
}

function* submitComment({ payload }: PayloadAction<CommentWrite>) {
  const { type, contentId, body, scrollToEnd } = payload;
  const before: State = yield selectDetail();
  try {
    const answer: unknown = yield call(writing(api.requestCommentSubmit), { type, id: contentId, body });
    yield put(actions.handleCommentSubmitSuccessAction(answer));
    yield* refreshAfterWrite(payload, before);
    if (scrollToEnd) setTimeout(scrollToEnd, SCROLL_WAIT);
    Toast.show('댓글이 작성되었습니다.');
  } catch (thrown) {
    yield put(actions.handleCommentSubmitFailureAction(toWriteFailure(thrown)));
  }
}

function* editComment({ payload }: PayloadAction<CommentWrite>) {
  const { type, contentId, body } = payload;
  const before: State = yield selectDetail();
  try {
    const answer: unknown = yield call(writing(api.requestCommentEdit), { type, id: contentId, body });
    yield put(actions.handleCommentEditSubmitSuccessAction(answer));
    yield* refreshAfterWrite(payload, before);
    yield* reloadBestComments(payload, body.id_comment_info, before);
    Toast.show('댓글이 수정되었습니다.');
  } catch (thrown) {
    yield put(actions.handleCommentEditSubmitFailureAction(toWriteFailure(thrown)));
  }
}

function* deleteComment({ payload }: PayloadAction<CommentChange>) {
  const { type, contentId, commentId } = payload;
  const before: State = yield selectDetail();
  try {
    const answer: unknown = yield call(writing(api.requestCommentDelete), { type, id: contentId, commentId });
    yield put(actions.handleCommentDeleteSuccessAction(answer));
    refreshOwnActivity();
    yield* reloadComments(payload, before);
    yield* reloadBestComments(payload, commentId, before);
    Toast.show('댓글이 삭제되었습니다.');
  } catch (thrown) {
    yield put(actions.handleCommentDeleteFailureAction(toRequestFailure(thrown)));
  }
}

/** Where blocking is offered, the screens confirm a report themselves. */
function confirmReport(): void {
  if (!isBlockingOn()) Toast.show('신고 되었습니다.');
}

/** The reducer has moved the count. A reload during the wait brings the old one, so the copy is put back. */
function* likePost({ payload }: PayloadAction<ContentLike>) {
  const { communityDetailData: liked }: State = yield selectDetail();
  yield delay(POST_LIKE_WAIT);
  try {
    const answer: unknown = yield call(writing(api.requestContentLike), payload);
    yield put(actions.handleContentLikeSuccessAction(answer));
    const { communityDetailData: held }: State = yield selectDetail();
    if (isSamePost(held, liked.id_contents)) yield put(actions.handleCommunityDetailDataSetAction(liked));
  } catch (thrown) {
    yield put(actions.handleContentLikeFailureAction(toRequestFailure(thrown)));
  }
}

function* likeComment({ payload }: PayloadAction<CommentLike>) {
  const { type, contentId, commentId, body } = payload;
  const before: State = yield selectDetail();
  yield put(actions.handleLastCommentLikeDataSetAction(commentId));
  if (before.lastCommentLikeData === commentId) {
    // A tap on another comment ends the wait, or that one's reload would still show this like as it was.
    yield race([delay(COMMENT_LIKE_WAIT), take(actions.handleLastCommentLikeDataSetAction.match)]);
  }
  try {
    const answer: unknown = yield call(writing(api.requestCommentLike), { type, contentId, commentId, body });
    yield put(actions.handleCommentLikeSuccessAction(answer));
    if (yield* hasMovedOn(before)) return;
    yield* reloadComments(payload, before);
    if (before.bestCommentData.infos?.length)
      yield put(actions.handleBestCommentDataLoadAction({ type, id: contentId }));
  } catch (thrown) {
    yield put(actions.handleCommentLikeFailureAction(toRequestFailure(thrown)));
  }
}

/** The answer, good or bad, concerns the composer only while it still shows the photo that was sent. */
function* uploadPhoto({ payload: { target, type, body } }: PayloadAction<PhotoUpload>) {
  const field = PHOTO_FIELD[target];
  const shownPath = () => select((state: RootState) => state.communityDetail[field].imagePath);
  const setPhoto =
    target === 'comment'
      ? actions.handleCommentImageDataSetAction
      : actions.handleDetailCommentImageDataSetAction;
  const sentPath: string | undefined = yield shownPath();
  try {
    const photo: UploadedPhoto = yield call(reading(requestImageUpload), { type: Number(type), body });
    if (!photo.id_image) throw new Error('The reply has no image id.');
    yield put(actions.handleCommentImageUploadSuccessAction(photo));
    if (sentPath === ((yield shownPath()) as unknown)) yield put(setPhoto({ imageId: photo.id_image }));
  } catch (thrown) {
    yield put(actions.handleCommentImageUploadFailureAction(toRequestFailure(thrown)));
    if (sentPath !== ((yield shownPath()) as unknown)) return;
    yield put(actions.handleCommentImageDataResetAction({ target: field }));
    Toast.show(SERVER_ERROR);
  }
}

export function* communityDetailSaga() {
  yield takeLatest(
    actions.handleCommunityDetailDataLoadAction,
    load(
      reading(api.fetchCommunityDetailData),
      actions.handleCommunityDetailDataSuccessAction,
      withErrorToast(actions.handleCommunityDetailDataFailureAction),
    ),
  );
  yield takeLatest(
    actions.handleCommunityDetailHotDataLoadAction,
    load(
      readHotPosts,
      actions.handleCommunityDetailHotDataSuccessAction,
      withErrorToast(actions.handleCommunityDetailHotDataFailureAction),
    ),
  );
  yield takeLatest(
    actions.handleCommentDataLoadAction,
    load(
      readCommentPage,
      actions.handleCommentDataSuccessAction,
      withErrorToast(actions.handleCommentDataFailureAction),
    ),
  );
  yield takeLatest(
    actions.handleBestCommentDataLoadAction,
    load(
      reading(api.fetchBestCommentData),
      actions.handleBestCommentDataSuccessAction,
      withErrorToast(actions.handleBestCommentDataFailureAction),
    ),
  );
  yield takeLatest(
    actions.handleCommentDetailDataLoadAction,
    load(
      reading(api.fetchCommentDetailData),
      actions.handleCommentDetailDataSuccessAction,
      actions.handleCommentDetailDataFailureAction,
    ),
  );

  yield takeLatest(actions.handleCommentSubmitRequestAction, submitComment);
  yield takeLatest(actions.handleCommentEditSubmitRequestAction, editComment);
  yield takeLatest(actions.handleCommentDeleteRequestAction, deleteComment);
  yield takeLatest(
    actions.handleCommentPushRequestAction,
    load(
      writing(api.requestCommentPush),
      actions.handleCommentPushSuccessAction,
      actions.handleCommentPushFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleContentReportRequestAction,
    load(
      writing(api.requestContentReport),
      actions.handleContentReportSuccessAction,
      actions.handleContentReportFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleCommentReportRequestAction,
    load(
      writing(api.requestCommentReport),
      actions.handleCommentReportSuccessAction,
      actions.handleCommentReportFailureAction,
    ),
  );
  yield takeLatest(
    [actions.handleContentReportSuccessAction, actions.handleCommentReportSuccessAction],
    confirmReport,
  );

  // A like of the next post or comment must not cancel this one's, nor a thread's photo that of the post below.
  yield takeLatestPer(actions.handleContentLikeRequestAction, ({ id }) => Number(id), likePost);
  yield takeLatestPer(actions.handleCommentLikeRequestAction, ({ commentId }) => commentId, likeComment);
  yield takeLatestPer(actions.handleCommentImageUploadAction, ({ target }) => target, uploadPhoto);
}
