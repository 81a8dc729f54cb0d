/*
 * Carries out the sending, editing and deleting of comments and the upload of their photos, and
 * brings the store up to date afterwards. Each write keeps the state from before its request,
 * reports the outcome to the slice, and hands that earlier state to the reload, which uses it to
 * tell whether the reader has moved to another post. The workers share the drafts in the store: a
 * successful write clears its draft, while a send without an answer leaves `unconfirmed` there.
 * When a list of comments loads later, that mark is compared with the list and settled.
 */
import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';
import { Keyboard } from 'react-native';
import { call, put, select, take, takeEvery } from 'redux-saga/effects';

import { getRefusal, toRequestFailure, type RequestFailure } from '@/core/api/requestFailure';
import type { Memory } from '@/core/api/sending';
import { memberChangeAction } from '@/core/session/authSlice';
import { getMember } from '@/core/session/watchMember';
import { getStore, type RootState } from '@/core/state/store';
import { takeLatestPer } from '@/core/state/takeLatestPer';
import { isRunning, takeOne } from '@/core/state/takeOne';
import { serverWordsOr, tellFailure } from '@/ui/overlays/tellFailure';
import { Toast } from '@/ui/overlays/Toast';
import { uploadPicture, type FormPicture } from '@/ui/pictures/upload';

import { draftKeyOf, readDraft } from './commentDrafts';
import { reloadComments, selectDetail, SERVER_ERROR } from './commentRequests';
import {
  communityDetailSlice,
  type CommentChange,
  type CommentWrite,
  type PhotoUpload,
} from './communityDetailSlice';
import { SUSPENDED, type CommunityDetailState as State } from './communityDetailState';
import type { UploadedImage } from './editorState';
import { flushPendingInputs } from './inputs/pendingInputs';
import { postChangeAction } from './postChange';
import { requestImageUpload } from './postingApi';
import {
  changeComment,
  deleteComment,
  isShownIn,
  sendComment,
  withReplies,
  type SentComment,
} from './sentComment';
import type { CommentPage, CommunityComment, PostId } from './types';

const { actions } = communityDetailSlice;

/**
 * Milliseconds before scrolling to the end. The reload has only been dispatched by then, not
 * awaited, so the list needs time to receive the comment.
 */
const SCROLL_WAIT = 300;

/** Of a suspension the refusal's body is kept: the screens show its message. */
export function toWriteFailure(thrown: unknown): RequestFailure {
  // The body is spread after `message: ''`, so a message from the server replaces the empty one,
  // and the field exists even if the server sent none.
  const body = getRefusal(thrown)?.data;
  return body?.error_code === SUSPENDED ? { message: '', ...body } : toRequestFailure(thrown);
}

/** The post counts its comments, and so does every list that shows it. Tells whether the reader is still there. */
function* showChange(change: Parameters<typeof reloadComments>[0], before: State) {
  // Comes before the check below, so the lists are told of the change even if the reader has
  // opened another post.
  yield put(postChangeAction({}));
  const isStillThere = yield* reloadComments(change, before);
  const { type, contentId: id } = change;
  if (isStillThere) yield put(actions.handleCommunityDetailDataLoadAction({ type, id, isQuiet: true }));
  return isStillThere;
}

/**
 * Written, edited, deleted: the word completes the toast "The comment was ...".
 */
type Done = '작성' | '수정' | '삭제';

const confirmChange = (done: Done) => Toast.show(`댓글이 ${done}되었습니다.`);

/** Says why, and shows what now holds there. */
function* explainFailure(thrown: unknown, change: Parameters<typeof reloadComments>[0], before: State) {
  // The notice of the suspension says it itself.
  if (getRefusal(thrown)?.data?.error_code === SUSPENDED) return;
  tellFailure(thrown, serverWordsOr(SERVER_ERROR));
  yield* reloadComments(change, before);
}

/** The root of the comment's thread, as far as one of the lists shows it. */
export function findRoot(
  commentId: PostId,
  { commentDetailData, commentData, bestCommentData }: State,
): PostId {
  // A missing list counts as empty. The open thread is searched first, then the page, then the
  // best comments.
  const roots = [commentDetailData, commentData, bestCommentData].flatMap(({ infos }) => infos ?? []);
  const isIt = (comment: CommunityComment) => comment.id_comment_info === Number(commentId);
  // If reply 12 stands under comment 7, both 12 and 7 give 7. An ID that no list shows, say 99, is
  // returned unchanged, so the caller gets an ID in every case.
  return roots.find((root) => withReplies([root]).some(isIt))?.id_comment_info ?? commentId;
}

/**
 * Both functions go to the store at each call, so `sendComment` sees the draft as it is at that
 * moment. Without a draft, `read` gives undefined.
 */
const memoryIn = (draftKey: string): Memory<SentComment> => ({
  read: () => getStore().getState().communityDetail.commentDrafts[draftKey]?.unconfirmed,
  write: (unconfirmed) =>
    getStore().dispatch(actions.handleCommentChangeAction({ draftKey, change: { unconfirmed } })),
});

type Writing = {
  kind: 'new' | 'edit';
  done: Done;
  success: (answer: unknown) => UnknownAction;
  failure: (failure: RequestFailure) => UnknownAction;
};

const writeComment = ({ kind, done, success, failure }: Writing) =>
  function* ({ payload }: PayloadAction<CommentWrite>) {
    const { order, type, contentId, commentId: rootId, body, scrollToEnd } = payload;
    // Must be read before the request. Afterwards it could no longer show which post was open when
    // the user sent the comment.
    const before: State = yield selectDetail();
    const draftKey = draftKeyOf({ contentId, rootId }, kind);
    const write = { type, id: contentId, body };
    const change = { order, type, contentId, mainCommentId: rootId, commentId: body.id_comment_info };
    try {
      const answer: unknown =
        kind === 'new'
          ? yield call(sendComment, write, draftKey, memoryIn(draftKey))
          : yield call(changeComment, write, findRoot(body.id_comment_info, before));
      yield put(success(answer));
      // Cleared only after the server has answered. After a failure the draft stays, so the user
      // can try again without retyping.
      yield put(actions.handleCommentDraftClearAction(draftKey));
      const isStillThere = yield* showChange(change, before);
      // Who comments is told of the comments that follow.
      yield put(actions.handleCommentPushRequestAction({ type, id: contentId, body: { push: 'Y' } }));
      confirmChange(done);
      // The steps below act on the open screen. If another post is open now, they would set its
      // alarm flag and close its keyboard.
      if (!isStillThere) return;
      yield put(actions.handleIsAlarmOnSetAction(true));
      Keyboard.dismiss();
      if (scrollToEnd) setTimeout(scrollToEnd, SCROLL_WAIT);
    } catch (thrown) {
      yield put(failure(toWriteFailure(thrown)));
      yield* explainFailure(thrown, change, before);
    }
  };

/** A list that loads later may show a comment whose sending had no answer. Only what was typed since is left to send. */
function* settleShown({ payload: { infos } }: PayloadAction<Partial<CommentPage>>) {
  // Has to precede the reading of the state, because the comparison below needs the text as typed
  // up to now.
  flushPendingInputs();
  const { communityDetail, auth }: RootState = yield select((state: RootState) => state);
  for (const [draftKey, written] of Object.entries(communityDetail.commentDrafts)) {
    const { unconfirmed, text, photo } = readDraft(written);
    // Without an unconfirmed comment this is NaN, which equals no post ID.
    const isHere = Number(unconfirmed?.body.id) === communityDetail.commentedPostId;
    // While the worker for this draft is running, it clears the draft and shows the toast itself.
    // Settling it here too would do both twice.
    const isSending = isRunning(actions.handleCommentSubmitRequestAction, draftKey);
    if (!unconfirmed || isSending || !isHere || !isShownIn(infos, unconfirmed, auth.userId)) continue;
    const { comment, id_image } = unconfirmed.body.body;
    // If "Hello" was sent and the draft still says "Hello" with the same picture, nothing is left
    // to send. If it now says "Hello again", the draft stays and loses only its mark.
    if (text === comment && photo.imageId === id_image) {
      yield put(actions.handleCommentDraftClearAction(draftKey));
      confirmChange('작성');
    } else yield put(actions.handleCommentChangeAction({ draftKey, change: { unconfirmed: null } }));
  }
}

/** An edit of the comment has nothing to change any more. */
function* dropEditsOf(commentId: PostId) {
  // Read after the deletion, so that edits begun during the request are found too.
  const { commentDrafts }: State = yield selectDetail();
  for (const [draftKey, { edited }] of Object.entries(commentDrafts)) {
    if (edited?.id === Number(commentId)) yield put(actions.handleCommentDraftClearAction(draftKey));
  }
}

function* removeComment({ payload }: PayloadAction<CommentChange>) {
  const { type, contentId, commentId } = payload;
  const before: State = yield selectDetail();
  try {
    // The root is looked up in the state from before the request, where the lists still show the
    // comment.
    const answer: unknown = yield call(
      deleteComment,
      { type, id: contentId },
      findRoot(commentId, before),
      commentId,
    );
    yield put(actions.handleCommentDeleteSuccessAction(answer));
    yield* dropEditsOf(commentId);
    yield* showChange(payload, before);
    confirmChange('삭제');
  } catch (thrown) {
    yield put(actions.handleCommentDeleteFailureAction(toRequestFailure(thrown)));
    yield* explainFailure(thrown, payload, before);
  }
}

function* uploadPhoto({ payload }: PayloadAction<PhotoUpload>) {
  const { target: draftKey, imagePath, type, body } = payload;
  const { dispatch, getState } = getStore();
  // Turns false once the photo is removed or replaced, or the draft is cleared. It is evaluated
  // anew at each call.
  const isWanted = () => getState().communityDetail.commentDrafts[draftKey]?.photo?.imagePath === imagePath;
  const setPhoto = (photo: FormPicture) =>
    dispatch(actions.handleCommentChangeAction({ draftKey, change: { photo } }));

  // The composer has led a guest to the login.
  while (!getMember()) yield take(memberChangeAction);
  // The wait for a login has no time limit, and the photo may have been taken out of the draft
  // meanwhile.
  if (!isWanted()) return;
  try {
    const stored: UploadedImage = yield call(uploadPicture<UploadedImage>, {
      request: () => requestImageUpload({ type: Number(type), body }),
      isWanted,
      // The picked file may be gone when a kept draft comes back.
      onStored: ({ id_image, image_url }) => setPhoto({ imagePath: image_url, imageId: id_image }),
      // An empty photo takes the failed picture out of the draft.
      onFailed: () => setPhoto({}),
    });
    yield put(actions.handleCommentImageUploadSuccessAction(stored));
  } catch (thrown) {
    yield put(actions.handleCommentImageUploadFailureAction(toRequestFailure(thrown)));
  }
}

/** What is sent under one post does not wait for what is sent under another. */
const placeOf =
  (kind: Writing['kind']) =>
  ({ payload: { contentId, commentId: rootId } }: PayloadAction<CommentWrite>) =>
    draftKeyOf({ contentId, rootId }, kind);

export function* commentWriteSaga() {
  // The place is the draft key. `settleShown` asks `isRunning` with the same key, so the two must
  // stay alike.
  yield takeOne(
    actions.handleCommentSubmitRequestAction,
    writeComment({
      kind: 'new',
      done: '작성',
      success: actions.handleCommentSubmitSuccessAction,
      failure: actions.handleCommentSubmitFailureAction,
    }),
    placeOf('new'),
  );
  yield takeOne(
    actions.handleCommentEditSubmitRequestAction,
    writeComment({
      kind: 'edit',
      done: '수정',
      success: actions.handleCommentEditSubmitSuccessAction,
      failure: actions.handleCommentEditSubmitFailureAction,
    }),
    placeOf('edit'),
  );
  // An unconfirmed comment can turn up in a page of comments or in a thread, so both loads are
  // watched.
  yield takeEvery(
    [actions.handleCommentDataSuccessAction, actions.handleCommentDetailDataSuccessAction],
    settleShown,
  );
  yield takeOne(actions.handleCommentDeleteRequestAction, removeComment);
  // `target` is the draft key, which keeps the uploads of different drafts apart.
  yield takeLatestPer(actions.handleCommentImageUploadAction, ({ target }) => target, uploadPhoto);
}
