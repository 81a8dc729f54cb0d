import type { PayloadAction } from '@reduxjs/toolkit';
import { call, put, select } from 'redux-saga/effects';

import { CAFE_FAILURE } from '@/cafe/cafeTexts';
import { cafeReloadActions } from '@/cafe/openCafe';
import { isOwnFault } from '@/core/api/reportFailure';
import { getRefusal, toRequestFailure } from '@/core/api/requestFailure';
import { EarlierArrived, UnknownEnd, type Memory } from '@/core/api/sending';
import { navigate, push } from '@/core/navigation/navigation';
import * as routes from '@/core/navigation/routeNames';
import type { RouteParams } from '@/core/navigation/routeParams';
import { findSendingScreen } from '@/core/navigation/sendingScreen';
import { provideWorker } from '@/core/state/lateWorkers';
import { load } from '@/core/state/load';
import { getStore, type RootState } from '@/core/state/store';
import { toWriteFailure } from '@/posts/commentRequests';
import {
  handleCommentPushRequestAction,
  handleCommunityDetailDataLoadAction,
} from '@/posts/communityDetailSlice';
import { SUSPENDED } from '@/posts/communityDetailState';
import * as editor from '@/posts/editorSlice';
import type { UploadedImage } from '@/posts/editorState';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import type { LinkPreview } from '@/posts/mixedContent';
import { postChangeAction } from '@/posts/postChange';
import * as api from '@/posts/postingApi';
import type { NewPost, PostAddress, PostUpdate, SentPost } from '@/posts/postRequest';
import { changePost, deletePost, sendPost } from '@/posts/sentPost';
import { showSuspensionNotice } from '@/posts/showSuspensionNotice';
import type { PostId } from '@/posts/types';
import { Popup } from '@/ui/overlays/Popup';
import type { PopupOptions } from '@/ui/overlays/PopupCard';
import { serverWordsOr, tellFailure } from '@/ui/overlays/tellFailure';
import { Toast } from '@/ui/overlays/Toast';
import { isUploading, uploadPicture } from '@/ui/pictures/upload';

import { dropFromDevice } from './header/deviceDraft';
import { getHeaderTopicName } from './rules/requestTopic';
import '@/posts/reactionWorkers';

const UNREADABLE_LINK = '확인이 불가능한 URL입니다.';

const UNCONFIRMED: PopupOptions = {
  title: '글이 등록되었는지 확인하지 못했습니다.',
  description: '작성하신 내용은 그대로 있습니다.\n다시 등록하시면 먼저 보낸 글이 있는지부터 확인합니다.',
  rightButtonTitle: '확인',
};

const isEditor = ({ name }: { name: string }) =>
  name === routes.COMMUNITY_WRITE || name === routes.BEST_SHOT_WRITE;

const reportFailure = (failure: unknown) => tellFailure(failure, serverWordsOr(CAFE_FAILURE));

function reportRefusal(failure: unknown): void {
  const refusal = getRefusal(failure)?.data;
  if (refusal?.error_code === SUSPENDED) showSuspensionNotice(refusal);
  else reportFailure(failure);
}

function* parseLink({ payload: { idx, url } }: PayloadAction<editor.LinkParse>) {
  const selectUrl = ({ community }: RootState) => community.linkPreviewerData[idx]?.url;
  const typedUrl: string | undefined = yield select(selectUrl);
  let preview: LinkPreview | null = null;
  try {
    preview = yield call(api.fetchLinkPreviewData, { url });
    yield put(editor.handleLinkPreviewDataSuccessAction(preview ?? {}));
  } catch (failure) {
    yield put(editor.handleLinkPreviewDataFailureAction(toRequestFailure(failure)));
    // Without an answer the address stays, for another try.
    if (!getRefusal(failure)) {
      reportFailure(failure);
      return;
    }
  }
  flushPendingInputs();
  // The address may have changed meanwhile, or the row be gone and a new one have its key.
  const urlNow: string | undefined = yield select(selectUrl);
  if (urlNow !== typedUrl) return;
  if (preview?.title) {
    yield put(editor.handleLinkPreviewValueChangeAction({ idx, key: 'data', value: preview }));
    yield put(editor.handleLinkPreviewValueChangeAction({ idx, key: 'url', value: '' }));
  } else {
    yield put(editor.handleLinkPreviewerCloseAction(idx));
    Toast.show(UNREADABLE_LINK);
  }
}

const loadCarColors = load(
  api.fetchCarColorData,
  editor.handleCarColorDataSuccessAction,
  editor.handleCarColorDataFailureAction,
);

/** The draft remembers it too: the app may end before anybody knows. */
const unconfirmedPost: Memory<SentPost> = {
  read: () => getStore().getState().community.unconfirmedPost,
  write: (sent) => getStore().dispatch(editor.handleUnconfirmedPostSetAction(sent)),
};

function* submitPost({ payload }: PayloadAction<editor.WriteSubmit>) {
  const { type, body, refreshPage, isRepeated = false } = payload;
  let post: NewPost;
  try {
    const how = { thing: 'post', draft: unconfirmedPost, maySendAgain: isRepeated };
    post = yield call(sendPost, { type, body }, how);
  } catch (failure) {
    yield put(editor.handleWriteSubmitFailureAction(toWriteFailure(failure)));
    if (failure instanceof EarlierArrived) yield* showEarlier(failure.found as NewPost);
    else if (!(failure instanceof UnknownEnd) || isOwnFault(failure.cause)) reportRefusal(failure);
    else if (failure.isMissing) askToSendAgain(payload);
    else Popup.show(UNCONFIRMED);
    return;
  }
  // From here to the open post nothing may wait: the editor would still ask before it goes.
  yield put(editor.handleWriteSubmitSuccessAction(post));
  yield put(handleCommentPushRequestAction({ type, id: post.id_contents, body: { push: 'Y' } }));
  const { auth, community }: RootState = yield select((state: RootState) => state);
  if (community.draftVersions.length > 0 && auth.userId !== null)
    void dropFromDevice(auth.userId, { community });
  yield put(editor.handleCommunityStoreResetAction());
  showPost({
    type: post.type,
    typeName: getHeaderTopicName(type, body),
    contentId: post.id_contents,
    from: 'community_write',
  });
  if (refreshPage === routes.CAFE_DETAIL && body.id_forum) {
    for (const action of cafeReloadActions(body.id_forum)) yield put(action);
  }
  // Last: an open cafe that loads already does not follow the change by itself as well.
  yield put(postChangeAction({}));
}

/** What was sent before stands on the board by now, and may have been answered. It stays as it is. */
function* showEarlier({ type, id_contents: contentId }: NewPost) {
  Popup.show({
    title: '먼저 보낸 글이 등록되어 있습니다.',
    description: '지금 작성하신 내용은 그대로 있습니다.\n다시 등록하시면 새 글로 등록됩니다.',
    leftButtonTitle: '확인',
    rightButtonTitle: '등록된 글 보기',
    rightButtonPressed: () => push(routes.COMMUNITY_DETAIL, { type, contentId, from: 'community_write' }),
  });
  yield put(postChangeAction({}));
}

const askToSendAgain = (post: editor.WriteSubmit) =>
  Popup.show({
    title: '다시 등록하시겠습니까?',
    description: '먼저 보낸 글이 아직 확인되지 않습니다.\n늦게 도착하면 두 번 등록될 수 있습니다.',
    leftButtonTitle: '취소',
    rightButtonTitle: '다시 등록',
    rightButtonPressed: () =>
      getStore().dispatch(editor.handleWriteSubmitAction({ ...post, isRepeated: true })),
  });

/** The new post takes the editor's place, also under a screen that a push has opened above it. */
function showPost(params: RouteParams['CommunityDetail']): void {
  const screen = findSendingScreen(isEditor);
  if (screen && !screen.isInFront) {
    screen.replaceBy(routes.COMMUNITY_DETAIL, params);
    return;
  }
  screen?.close();
  navigate(routes.COMMUNITY_DETAIL, params);
}

function* updatePost({ payload }: PayloadAction<PostUpdate>) {
  try {
    const answer: unknown = yield call(changePost, payload);
    yield put(editor.handleContentUpdateSuccessAction(answer));
  } catch (failure) {
    yield put(editor.handleContentUpdateFailureAction(toWriteFailure(failure)));
    reportRefusal(failure);
    return;
  }
  yield put(postChangeAction({}));
  const screen = findSendingScreen(isEditor);
  // Beneath another screen the post is loaded when it comes to the front.
  if (screen?.isInFront !== false)
    yield put(handleCommunityDetailDataLoadAction({ type: payload.type, id: payload.id }));
  Toast.show('수정이 완료되었습니다.');
  screen?.close();
}

function* removePost({ payload }: PayloadAction<PostAddress>) {
  try {
    const answer: unknown = yield call(deletePost, payload);
    yield put(editor.handleContentDeleteSuccessAction(answer));
  } catch (failure) {
    yield put(editor.handleContentDeleteFailureAction(toRequestFailure(failure)));
    reportFailure(failure);
    return;
  }
  yield put(postChangeAction({ deletedId: payload.id }));
  Toast.show('삭제가 완료되었습니다.');
  const isDeleted = ({ name, params }: { name: string; params?: { contentId?: PostId } }) =>
    name === routes.COMMUNITY_DETAIL && String(params?.contentId) === String(payload.id);
  findSendingScreen(isDeleted)?.close();
}

/** A photo that has the same key in the next post came from the server, and is no longer uploading. */
const uploadImage = load(
  ({ idx, type, body }: editor.EditorUpload) =>
    uploadPicture<UploadedImage>({
      request: () => api.requestImageUpload({ type, body }),
      isWanted: () => isUploading(getStore().getState().community.imageData[idx]),
      onStored: ({ id_image: imageId, image_url: imagePath }) =>
        getStore().dispatch(editor.handleImageDataSetAction({ [idx]: { imageId, imagePath } })),
      onFailed: () => {
        // The text after the photo goes with it if it seems empty.
        flushPendingInputs();
        getStore().dispatch(editor.handleImageDataCloseAction(idx));
      },
    }),
  editor.handleImageUploadSuccessAction,
  editor.handleImageUploadFailureAction,
);

provideWorker(editor.handleLinkPreviewDataLoadAction, parseLink);
provideWorker(editor.handleCarColorDataLoadAction, loadCarColors);
provideWorker(editor.handleWriteSubmitAction, submitPost);
provideWorker(editor.handleContentUpdateAction, updatePost);
provideWorker(editor.handleContentDeleteAction, removePost);
provideWorker(editor.handleImageUploadAction, uploadImage);
