import type { PayloadAction } from '@reduxjs/toolkit';
import { call, put, take } from 'redux-saga/effects';

import { getRefusal, toRequestFailure } from '@/core/api/requestFailure';
import { PossibleDuplicateError, type SentMarkStorage } from '@/core/api/sending';
import { hasLeftScreen } from '@/core/navigation/sendingScreen';
import { memberChangeAction } from '@/core/session/authSlice';
import { getSignedInMember } from '@/core/session/watchMember';
import { withLazyWorker } from '@/core/state/lazyWorkers';
import { load } from '@/core/state/load';
import { getStore } from '@/core/state/store';
import { askToSendAgain } from '@/ui/overlays/askToSendAgain';
import { serverMessageOr, showFailure } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';
import { uploadPicture, type FormPicture } from '@/ui/pictures/upload';

import { getCommentDraftKey } from './commentDrafts';
import {
  reloadComments,
  selectCommunityDetail,
  SERVER_ERROR_TEXT,
  toWriteFailure,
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
 * Reloads all that shows the comments or their number: the lists of posts, the comments and the post itself. Returns
 * false if the user has opened another post meanwhile. `before` is the state from before the request.
 */
function* reloadAfterChange(change: CommentListChange, before: State) {
  yield put(postChangeAction({}));
  const isStillOpen = yield* reloadComments(change, before);
  const { type, contentId: id } = change;
  if (isStillOpen) yield put(actions.handleCommunityDetailDataLoadAction({ type, id, isQuiet: true }));
  return isStillOpen;
}

const showSuccess = (verb: '작성' | '수정' | '삭제') => Toast.show(`댓글이 ${verb}되었습니다.`);

/** Shows why the change has failed, and reloads the comments as the server has them. */
function* showFailureAndReload(thrown: unknown, change: CommentListChange, before: State) {
  // `CommentComposer` shows a dialog about the suspension.
  if (getRefusal(thrown)?.data?.error_code === SUSPENDED_ERROR_CODE) return;
  const isScreenOfPost = ({ params }: { params?: { contentId?: IdParam } }) =>
    Number(params?.contentId) === Number(change.contentId);
  showFailure(thrown, serverMessageOr(SERVER_ERROR_TEXT), hasLeftScreen(isScreenOfPost) && '댓글');
  yield* reloadAfterChange(change, before);
}

/** With this, `sendComment` notes in the draft that the server may have received the comment already. */
const createMarkStorage = (draftKey: string): SentMarkStorage => ({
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

/** Makes the worker that sends a new comment or an edit. */
const createWriteWorker = (kind: keyof typeof WRITE_KINDS) =>
  function* ({ payload }: PayloadAction<CommentWrite>) {
    const { order, type, contentId, commentId: rootId, body, scrollToEnd } = payload;
    const { verb, success, failure } = WRITE_KINDS[kind];
    const before: State = yield selectCommunityDetail();
    const draftKey = getCommentDraftKey({ contentId, rootId }, kind);
    const comment = { type, id: contentId, body };
    const target = { order, type, contentId, mainCommentId: rootId, commentId: body.id_comment_info };
    const change = { ...target, isNew: kind === 'new' && !rootId };
    try {
      const answer: unknown =
        kind === 'new'
          ? yield call(sendComment, comment, createMarkStorage(draftKey))
          : yield call(changeComment, comment);
      yield put(success(answer));
      yield put(actions.handleCommentDraftClearAction(draftKey));
      const isStillOpen = yield* reloadAfterChange(change, before);
      // Members who comment on a post are notified of its later comments.
      yield put(switchAlarmAction({ type, id: contentId, body: { push: 'Y' } }));
      showSuccess(verb);
      if (!isStillOpen) return;
      yield put(actions.handleIsAlarmOnSetAction(true));
      if (scrollToEnd) setTimeout(scrollToEnd, SCROLL_DELAY);
    } catch (thrown) {
      yield put(failure(toWriteFailure(thrown)));
      if (!(thrown instanceof PossibleDuplicateError)) {
        yield* showFailureAndReload(thrown, target, before);
        return;
      }
      yield* reloadAfterChange(change, before);
      askToSendAgain(thrown, {
        itemLabel: '댓글이',
        // Nothing to open: the reloaded list shows the comment that was found.
        openFound: () => undefined,
        sendAgain: () => getStore().dispatch(actions.handleCommentSubmitRequestAction(payload)),
      });
    }
  };

/** For a deleted comment, which can't be edited any more. */
function* discardEditsOfComment(commentId: IdParam) {
  const { commentDrafts }: State = yield selectCommunityDetail();
  for (const [draftKey, { edited }] of Object.entries(commentDrafts)) {
    if (edited?.id === Number(commentId)) yield put(actions.handleCommentDraftClearAction(draftKey));
  }
}

function* deleteCommentWorker({ payload }: PayloadAction<CommentTarget>) {
  const { type, contentId, commentId } = payload;
  const before: State = yield selectCommunityDetail();
  try {
    const answer: unknown = yield call(deleteComment, { type, id: contentId }, commentId);
    yield put(actions.handleCommentDeleteSuccessAction(answer));
    yield* discardEditsOfComment(commentId);
    yield* reloadAfterChange(payload, before);
    showSuccess('삭제');
  } catch (thrown) {
    yield put(actions.handleCommentDeleteFailureAction(toRequestFailure(thrown)));
    yield* showFailureAndReload(thrown, payload, before);
  }
}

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
      // The draft may be restored after a restart, when the picked file is gone. So it needs the server's address.
      onStored: ({ id_image, image_url }) => setPhoto({ imagePath: image_url, imageId: id_image }),
      onFailed: () => setPhoto({}),
    });

  // A guest can attach a photo, and the composer then opens the login. The upload needs the member's token.
  while (!getSignedInMember()) yield take(memberChangeAction);
  if (!isStillAttached()) return;
  yield* load(
    uploadPhoto,
    actions.handleCommentImageUploadSuccessAction,
    actions.handleCommentImageUploadFailureAction,
  )(action);
}

export const publishCommentAction = withLazyWorker(
  actions.handleCommentSubmitRequestAction,
  createWriteWorker('new'),
);
export const updateCommentAction = withLazyWorker(
  actions.handleCommentEditSubmitRequestAction,
  createWriteWorker('edit'),
);
export const deleteCommentAction = withLazyWorker(
  actions.handleCommentDeleteRequestAction,
  deleteCommentWorker,
);
export const uploadCommentPhotoAction = withLazyWorker(
  actions.handleCommentImageUploadAction,
  uploadPhotoWorker,
);
