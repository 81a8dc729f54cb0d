import type { PayloadAction } from '@reduxjs/toolkit';
import { call, put, take } from 'redux-saga/effects';

import { getRefusal, toRequestFailure } from '@/core/api/requestFailure';
import { PossibleDuplicateError, type SentMarkStorage } from '@/core/api/sending';
import { hasLeftSendingScreen } from '@/core/navigation/sendingScreen';
import { memberChangeAction } from '@/core/session/authSlice';
import { getSignedInMember } from '@/core/session/watchMember';
import { registerLazyWorker } from '@/core/state/lazyWorkers';
import { createLoadSaga } from '@/core/state/load';
import { getStore } from '@/core/state/store';
import { askToSendAgain } from '@/ui/overlays/askToSendAgain';
import { createRefusalMessage, showFailure } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';
import { uploadPicture, type FormPicture } from '@/ui/pictures/upload';

import { getCommentDraftKey } from './commentDrafts';
import {
  reloadComments,
  selectCommunityDetail,
  SERVER_ERROR_TEXT,
  toPostingFailure,
  type CommentListChange,
} from './commentRequests';
import {
  communityDetailSlice,
  type CommentTarget,
  type CommentWrite,
  type PhotoUpload,
} from './communityDetailSlice';
import { SUSPENDED_ERROR_CODE, type CommunityDetailState as State } from './communityDetailState';
import type { UploadedImage } from './editorState';
import { postChangeAction } from './postChange';
import { requestImageUpload } from './postingApi';
import { switchAlarmAction } from './reactionWorkers';
import { changeComment, deleteComment, sendComment } from './sendComment';
import type { IdParam } from './types';

const { actions } = communityDetailSlice;

/** Milliseconds from the reload after a new comment to the scrolling down to that comment. */
const SCROLL_DELAY = 300;

/**
 * Reloads everything that shows the comments of a post or their number. Returns false if the user has opened another
 * post meanwhile.
 */
function* reloadAfterChange(change: CommentListChange, stateBeforeRequest: State) {
  // Updates all lists of posts, because they show the number of comments.
  yield put(postChangeAction({}));
  const isStillOpen = yield* reloadComments(change, stateBeforeRequest);
  const { type, contentId: id } = change;
  if (isStillOpen) yield put(actions.handleCommunityDetailDataLoadAction({ type, id, isQuiet: true }));
  return isStillOpen;
}

const showSuccess = (verb: '작성' | '수정' | '삭제') => Toast.show(`댓글이 ${verb}되었습니다.`);

/** Shows why a comment was not sent, edited or deleted, and reloads the comments from the server. */
function* showFailureAndReload(thrown: unknown, change: CommentListChange, stateBeforeRequest: State) {
  const isSuspended = getRefusal(thrown)?.data?.error_code === SUSPENDED_ERROR_CODE;
  // `CommentComposer` already shows a dialog about the suspension.
  if (isSuspended) return;
  const isScreenOfPost = ({ params }: { params?: { contentId?: IdParam } }) =>
    Number(params?.contentId) === Number(change.contentId);
  // If the user has left the post, the toast begins with "[댓글]" (comment). Otherwise nobody would know what has
  // failed.
  const itemLabel = hasLeftSendingScreen(isScreenOfPost) ? '댓글' : undefined;
  showFailure(thrown, createRefusalMessage(SERVER_ERROR_TEXT), itemLabel);
  yield* reloadAfterChange(change, stateBeforeRequest);
}

/**
 * Returns the functions with which `sendComment` reads and writes the field `mayHaveArrived` of a draft. The field is
 * set while nobody knows if the server has received the comment.
 */
const createSentMarkStorage = (draftKey: string): SentMarkStorage => ({
  read: () => getStore().getState().communityDetail.commentDrafts[draftKey]?.mayHaveArrived,
  write: (mayHaveArrived) =>
    getStore().dispatch(actions.handleCommentChangeAction({ draftKey, change: { mayHaveArrived } })),
});

const WRITE_KINDS = {
  new: {
    verb: '작성',
    success: actions.handleCommentSubmitSuccessAction,
    failure: actions.handleCommentSubmitFailureAction,
  },
  edit: {
    verb: '수정',
    success: actions.handleCommentEditSubmitSuccessAction,
    failure: actions.handleCommentEditSubmitFailureAction,
  },
} as const;

/** Asks the user whether to send a comment again that the server may already have received. */
const askToSendCommentAgain = (duplicate: PossibleDuplicateError, comment: CommentWrite) =>
  askToSendAgain(duplicate, {
    item: 'comment',
    // The dialog can open the comment that the server already has. The user sees it in the list, so do nothing.
    openFound: () => undefined,
    sendAgain: () => getStore().dispatch(actions.handleCommentSubmitRequestAction(comment)),
  });

/** After a comment was sent or edited, reloads the comments and switches on the notifications about later comments. */
function* showSentComment(
  { type, contentId, scrollToEnd }: CommentWrite,
  kind: keyof typeof WRITE_KINDS,
  change: CommentListChange,
  stateBeforeRequest: State,
) {
  const isStillOpen = yield* reloadAfterChange(change, stateBeforeRequest);
  yield put(switchAlarmAction({ type, id: contentId, body: { push: 'Y' } }));
  showSuccess(WRITE_KINDS[kind].verb);
  if (!isStillOpen) return;
  yield put(actions.handleIsAlarmOnSetAction(true));
  if (scrollToEnd) setTimeout(scrollToEnd, SCROLL_DELAY);
}

/** Makes the worker that sends a new comment or an edit, and then reloads the comments. */
const createSendCommentWorker = (kind: keyof typeof WRITE_KINDS) =>
  function* ({ payload }: PayloadAction<CommentWrite>) {
    // On the screen of a thread, `threadId` is the ID of its first comment. On the screen of a post, it is undefined.
    const { order, type, contentId, commentId: threadId, body } = payload;
    const { success, failure } = WRITE_KINDS[kind];
    const stateBeforeRequest: State = yield selectCommunityDetail();
    const draftKey = getCommentDraftKey({ contentId, threadId }, kind);
    const comment = { type, id: contentId, body };
    // Says which comments to reload.
    const target = { order, type, contentId, mainCommentId: threadId, commentId: body.id_comment_info };
    // With `isNew`, the reload shows the page with the new comment. A reply doesn't need that.
    const isNewThread = kind === 'new' && !threadId;
    const change = { ...target, isNew: isNewThread };
    try {
      const answer: unknown =
        kind === 'new'
          ? yield call(sendComment, comment, createSentMarkStorage(draftKey))
          : yield call(changeComment, comment);
      yield put(success(answer));
      yield put(actions.handleCommentDraftClearAction(draftKey));
      yield* showSentComment(payload, kind, change, stateBeforeRequest);
    } catch (thrown) {
      yield put(failure(toPostingFailure(thrown)));
      if (thrown instanceof PossibleDuplicateError) {
        // The server may already have this comment. Show its current comments, and let the user decide.
        yield* reloadAfterChange(change, stateBeforeRequest);
        askToSendCommentAgain(thrown, payload);
      } else {
        yield* showFailureAndReload(thrown, target, stateBeforeRequest);
      }
    }
  };

/** After a comment was deleted, also deletes the drafts in which the user has begun to edit it. */
function* discardEditsOfComment(commentId: IdParam) {
  const { commentDrafts }: State = yield selectCommunityDetail();
  for (const [draftKey, { edited }] of Object.entries(commentDrafts)) {
    if (edited?.id === Number(commentId)) yield put(actions.handleCommentDraftClearAction(draftKey));
  }
}

function* deleteCommentWorker({ payload }: PayloadAction<CommentTarget>) {
  const { type, contentId, commentId } = payload;
  const stateBeforeRequest: State = yield selectCommunityDetail();
  try {
    const answer: unknown = yield call(deleteComment, { type, id: contentId }, commentId);
    yield put(actions.handleCommentDeleteSuccessAction(answer));
    yield* discardEditsOfComment(commentId);
    yield* reloadAfterChange(payload, stateBeforeRequest);
    showSuccess('삭제');
  } catch (thrown) {
    yield put(actions.handleCommentDeleteFailureAction(toRequestFailure(thrown)));
    yield* showFailureAndReload(thrown, payload, stateBeforeRequest);
  }
}

/** Uploads the photo of an unsent comment, and puts its address and ID into the comment's draft. */
function* uploadPhotoWorker(action: PayloadAction<PhotoUpload>) {
  const { target: draftKey, imagePath, type, body } = action.payload;
  const { dispatch, getState } = getStore();
  const isStillAttached = () =>
    getState().communityDetail.commentDrafts[draftKey]?.photo?.imagePath === imagePath;
  const setPhoto = (photo: FormPicture) =>
    dispatch(actions.handleCommentChangeAction({ draftKey, change: { photo } }));
  const uploadPhoto = () =>
    uploadPicture<UploadedImage>({
      request: () => requestImageUpload({ type: Number(type), body }),
      isStillInForm: isStillAttached,
      // Store the address on the server. After a restart of the app, the file on the device may be gone.
      onStored: ({ id_image, image_url }) => setPhoto({ imagePath: image_url, imageId: id_image }),
      onFailed: () => setPhoto({}),
    });

  // Guests can't upload photos. They see the login, and the upload waits until they have signed in.
  while (!getSignedInMember()) yield take(memberChangeAction);
  if (!isStillAttached()) return;
  yield* createLoadSaga(
    uploadPhoto,
    actions.handleCommentImageUploadSuccessAction,
    actions.handleCommentImageUploadFailureAction,
  )(action);
}

export const publishCommentAction = registerLazyWorker(
  actions.handleCommentSubmitRequestAction,
  createSendCommentWorker('new'),
);
export const updateCommentAction = registerLazyWorker(
  actions.handleCommentEditSubmitRequestAction,
  createSendCommentWorker('edit'),
);
export const deleteCommentAction = registerLazyWorker(
  actions.handleCommentDeleteRequestAction,
  deleteCommentWorker,
);
export const uploadCommentPhotoAction = registerLazyWorker(
  actions.handleCommentImageUploadAction,
  uploadPhotoWorker,
);
