import type { PayloadAction } from '@reduxjs/toolkit';
import { call, put, take } from 'redux-saga/effects';

import { getRefusal, toRequestFailure } from '@/core/api/requestFailure';
import { MayHaveArrived, type SentMarkStorage } from '@/core/api/sending';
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
import { reloadComments, selectCommunityDetail, SERVER_ERROR, toWriteFailure } from './commentRequests';
import {
  communityDetailSlice,
  type CommentTarget,
  type CommentWrite,
  type PhotoUpload,
} from './communityDetailSlice';
import { SUSPENDED, type CommunityDetailState as State } from './communityDetailState';
import type { UploadedImage } from './editorState';
import { postChangeAction } from './postChange';
import { requestImageUpload } from './postingApi';
import { switchAlarmAction } from './reactionWorkers';
import { changeComment, deleteComment, sendComment } from './sendComment';
import type { IdParam } from './types';

const { actions } = communityDetailSlice;

const SCROLL_WAIT = 300;

/** The post counts its comments, and so does every list that shows it. Tells whether the reader is still there. */
function* showChange(change: Parameters<typeof reloadComments>[0], before: State) {
  yield put(postChangeAction({}));
  const isStillThere = yield* reloadComments(change, before);
  const { type, contentId: id } = change;
  if (isStillThere) yield put(actions.handleCommunityDetailDataLoadAction({ type, id, isQuiet: true }));
  return isStillThere;
}

const confirmChange = (done: '작성' | '수정' | '삭제') => Toast.show(`댓글이 ${done}되었습니다.`);

/** Says why, and shows what now holds there. */
function* explainFailure(thrown: unknown, change: Parameters<typeof reloadComments>[0], before: State) {
  // The notice of the suspension says it itself.
  if (getRefusal(thrown)?.data?.error_code === SUSPENDED) return;
  const isSender = ({ params }: { params?: { contentId?: IdParam } }) =>
    Number(params?.contentId) === Number(change.contentId);
  showFailure(thrown, serverMessageOr(SERVER_ERROR), hasLeftScreen(isSender) && '댓글');
  yield* showChange(change, before);
}

const markIn = (draftKey: string): SentMarkStorage => ({
  read: () => getStore().getState().communityDetail.commentDrafts[draftKey]?.mayHaveArrived,
  write: (mayHaveArrived) =>
    getStore().dispatch(actions.handleCommentChangeAction({ draftKey, change: { mayHaveArrived } })),
});

const WRITINGS = {
  new: ['작성', actions.handleCommentSubmitSuccessAction, actions.handleCommentSubmitFailureAction],
  edit: ['수정', actions.handleCommentEditSubmitSuccessAction, actions.handleCommentEditSubmitFailureAction],
} as const;

const writeComment = (kind: keyof typeof WRITINGS) =>
  function* ({ payload }: PayloadAction<CommentWrite>) {
    const { order, type, contentId, commentId: rootId, body, scrollToEnd } = payload;
    const [done, success, failure] = WRITINGS[kind];
    const before: State = yield selectCommunityDetail();
    const draftKey = getCommentDraftKey({ contentId, rootId }, kind);
    const write = { type, id: contentId, body };
    const change = { order, type, contentId, mainCommentId: rootId, commentId: body.id_comment_info };
    const arrival = { ...change, isNew: kind === 'new' && !rootId };
    try {
      const answer: unknown =
        kind === 'new' ? yield call(sendComment, write, markIn(draftKey)) : yield call(changeComment, write);
      yield put(success(answer));
      yield put(actions.handleCommentDraftClearAction(draftKey));
      const isStillThere = yield* showChange(arrival, before);
      // Who comments is told of the comments that follow.
      yield put(switchAlarmAction({ type, id: contentId, body: { push: 'Y' } }));
      confirmChange(done);
      if (!isStillThere) return;
      yield put(actions.handleIsAlarmOnSetAction(true));
      if (scrollToEnd) setTimeout(scrollToEnd, SCROLL_WAIT);
    } catch (thrown) {
      yield put(failure(toWriteFailure(thrown)));
      if (thrown instanceof MayHaveArrived) {
        yield* showChange(arrival, before);
        askToSendAgain(thrown, {
          itemLabel: '댓글이',
          // It stands in the list below.
          openFound: () => undefined,
          sendAgain: () => getStore().dispatch(actions.handleCommentSubmitRequestAction(payload)),
        });
      } else yield* explainFailure(thrown, change, before);
    }
  };

/** An edit of the comment has nothing to change any more. */
function* dropEditsOf(commentId: IdParam) {
  const { commentDrafts }: State = yield selectCommunityDetail();
  for (const [draftKey, { edited }] of Object.entries(commentDrafts)) {
    if (edited?.id === Number(commentId)) yield put(actions.handleCommentDraftClearAction(draftKey));
  }
}

function* removeComment({ payload }: PayloadAction<CommentTarget>) {
  const { type, contentId, commentId } = payload;
  const before: State = yield selectCommunityDetail();
  try {
    const answer: unknown = yield call(deleteComment, { type, id: contentId }, commentId);
    yield put(actions.handleCommentDeleteSuccessAction(answer));
    yield* dropEditsOf(commentId);
    yield* showChange(payload, before);
    confirmChange('삭제');
  } catch (thrown) {
    yield put(actions.handleCommentDeleteFailureAction(toRequestFailure(thrown)));
    yield* explainFailure(thrown, payload, before);
  }
}

function* uploadPhoto(action: PayloadAction<PhotoUpload>) {
  const { target: draftKey, imagePath, type, body } = action.payload;
  const { dispatch, getState } = getStore();
  const isWanted = () => getState().communityDetail.commentDrafts[draftKey]?.photo?.imagePath === imagePath;
  const setPhoto = (photo: FormPicture) =>
    dispatch(actions.handleCommentChangeAction({ draftKey, change: { photo } }));
  const upload = () =>
    uploadPicture<UploadedImage>({
      request: () => requestImageUpload({ type: Number(type), body }),
      isWanted,
      // The picked file may be gone when a kept draft comes back.
      onStored: ({ id_image, image_url }) => setPhoto({ imagePath: image_url, imageId: id_image }),
      onFailed: () => setPhoto({}),
    });

  // The composer has led a guest to the login.
  while (!getSignedInMember()) yield take(memberChangeAction);
  if (!isWanted()) return;
  yield* load(
    upload,
    actions.handleCommentImageUploadSuccessAction,
    actions.handleCommentImageUploadFailureAction,
  )(action);
}

export const publishCommentAction = withLazyWorker(
  actions.handleCommentSubmitRequestAction,
  writeComment('new'),
);
export const updateCommentAction = withLazyWorker(
  actions.handleCommentEditSubmitRequestAction,
  writeComment('edit'),
);
export const deleteCommentAction = withLazyWorker(actions.handleCommentDeleteRequestAction, removeComment);
export const uploadCommentPhotoAction = withLazyWorker(actions.handleCommentImageUploadAction, uploadPhoto);
