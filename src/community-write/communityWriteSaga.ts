import type { PayloadAction } from '@reduxjs/toolkit';
import { call, put, select, take, takeEvery, takeLatest } from 'redux-saga/effects';

import { cafeReloadActions } from '@/cafe/openCafe';
import { getRefusal, toRequestFailure } from '@/core/api/requestFailure';
import { dataOf } from '@/core/api/requests';
import {
  navigate,
  navigateGoBack,
  navigationDispatch,
  navigationRef,
  routeActions,
} from '@/core/navigation/navigation';
import * as routes from '@/core/navigation/routeNames';
import { load } from '@/core/state/load';
import type { RootState } from '@/core/state/store';
import { toWriteFailure } from '@/posts/communityDetailSaga';
import {
  handleCommentPushRequestAction,
  handleCommunityDetailDataLoadAction,
} from '@/posts/communityDetailSlice';
import * as editor from '@/posts/communitySlice';
import type { NewPost, UploadedImage } from '@/posts/editorState';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import { isUploading, type LinkPreview } from '@/posts/mixedContent';
import * as api from '@/posts/postingApi';
import { refreshOwnActivity } from '@/posts/refreshOwnActivity';
import { Toast } from '@/ui/overlays/Toast';
import { UPLOAD_FAILED } from '@/ui/pictures/imagePicking';

import { getHeaderTopicName } from './rules/requestTopic';

const UNREADABLE_LINK = '확인이 불가능한 URL입니다.';

type Reply<Data> = { data?: { data?: Data } };

/** The reply's `data`, which must hold the field that the caller lives on. */
function dataWith<Data>(field: keyof NonNullable<Data>, reply: Reply<Data>): Data {
  const data = dataOf(reply);
  if (!data?.[field]) throw new Error(`The reply has no ${String(field)}.`);
  return data;
}

/** For replies whose `data` may be anything. */
function anyDataOf(reply: { data?: { data?: unknown } }): unknown {
  if (reply instanceof Error) throw reply;
  return reply.data?.data ?? {};
}

/** Closes the screen that sent a request, unless the user has left it meanwhile. After a link, the home takes its place. */
function closeScreen(...names: string[]): void {
  if (!navigationRef.isReady() || !names.includes(navigationRef.getCurrentRoute()?.name ?? '')) return;
  if (navigationRef.canGoBack()) navigateGoBack();
  else navigationDispatch(routeActions.replace(routes.MAIN));
}

function* parseLink({ payload: { idx, url } }: PayloadAction<editor.LinkParse>) {
  const selectUrl = ({ community }: RootState) => community.linkPreviewerData[idx]?.url;
  const typedUrl: string | undefined = yield select(selectUrl);
  try {
    const preview: LinkPreview | null = dataOf(yield call(api.fetchLinkPreviewData, { url }));
    if (!preview || !('title' in preview)) throw new Error('The reply has no preview.');
    yield put(editor.handleLinkPreviewDataSuccessAction(preview));
    // The row has been removed, and a new one may have its key.
    if (typedUrl && !((yield select(selectUrl)) as string | undefined)) return;
    flushPendingInputs();
    yield put(editor.handleLinkPreviewValueChangeAction({ idx, key: 'data', value: preview }));
    yield put(editor.handleLinkPreviewValueChangeAction({ idx, key: 'url', value: '' }));
    if (!preview.title) Toast.show(UNREADABLE_LINK);
  } catch (failure) {
    Toast.show(UNREADABLE_LINK);
    yield put(editor.handleLinkPreviewDataFailureAction(toRequestFailure(failure)));
  }
}

const loadCarColors = load(
  async (gradeId: number) => dataOf(await api.fetchCarColorData(gradeId)) ?? {},
  editor.handleCarColorDataSuccessAction,
  editor.handleCarColorDataFailureAction,
);

function* submitPost({ payload: { type, body, refreshPage } }: PayloadAction<editor.WriteSubmit>) {
  let post: NewPost;
  try {
    post = dataWith<NewPost>('id_contents', yield call(api.requestWriteSubmit, { type, body }));
  } catch (failure) {
    yield put(editor.handleWriteSubmitFailureAction(toWriteFailure(failure)));
    return;
  }
  yield put(editor.handleWriteSubmitSuccessAction(post));
  yield put(handleCommentPushRequestAction({ type, id: post.id_contents, body: { push: 'Y' } }));
  yield put(editor.handleCommunityStoreResetAction());
  closeScreen(routes.COMMUNITY_WRITE, routes.BEST_SHOT_WRITE);
  navigate(routes.COMMUNITY_DETAIL, {
    type: post.type,
    typeName: getHeaderTopicName(type, body),
    contentId: post.id_contents,
    from: 'community_write',
  });
  if (refreshPage === routes.CAFE_DETAIL && body.id_forum) {
    for (const action of cafeReloadActions(body.id_forum)) yield put(action);
  }
}

function* updatePost({ payload }: PayloadAction<api.PostUpdate>) {
  try {
    yield put(editor.handleContentUpdateSuccessAction(anyDataOf(yield call(api.updateContent, payload))));
  } catch (failure) {
    yield put(editor.handleContentUpdateFailureAction(toWriteFailure(failure)));
    return;
  }
  yield put(handleCommunityDetailDataLoadAction({ type: payload.type, id: payload.id }));
  Toast.show('수정이 완료되었습니다.');
  closeScreen(routes.COMMUNITY_WRITE);
}

function* deletePost({ payload }: PayloadAction<api.PostAddress>) {
  try {
    yield put(editor.handleContentDeleteSuccessAction(anyDataOf(yield call(api.deleteContent, payload))));
  } catch (failure) {
    yield put(editor.handleContentDeleteFailureAction(toRequestFailure(failure)));
    return;
  }
  refreshOwnActivity();
  Toast.show('삭제가 완료되었습니다.');
  closeScreen(routes.COMMUNITY_DETAIL);
}

/** Whether a request that was refused for its old session may go out again. The login opens over the screen. */
function* hasNewSession(failure: unknown) {
  if (getRefusal(failure)?.status !== 401) return false;
  const selectSession = ({ auth }: RootState) => auth;
  let session: RootState['auth'] = yield select(selectSession);
  while (session.isExpired) {
    yield take('*');
    session = yield select(selectSession);
  }
  return session.accessToken !== null;
}

/** The photo may be removed while it uploads, or its post left. What then has its key came from the server. */
function* uploadImage(action: PayloadAction<editor.EditorUpload>, isRepeated = false): Generator {
  const { idx, type, body } = action.payload;
  const selectIsAwaited = ({ community }: RootState) => isUploading(community.imageData[idx]);
  try {
    const reply = yield call(api.requestImageUpload, { type, body });
    const image = dataWith<UploadedImage>('image_url', reply as Reply<UploadedImage>);
    yield put(editor.handleImageUploadSuccessAction(image));
    if (yield select(selectIsAwaited)) {
      yield put(
        editor.handleImageDataSetAction({ [idx]: { imageId: image.id_image, imagePath: image.image_url } }),
      );
    }
  } catch (failure) {
    const mayRepeat = !isRepeated && (yield* hasNewSession(failure));
    const isAwaited = yield select(selectIsAwaited);
    if (mayRepeat && isAwaited) {
      yield* uploadImage(action, true);
      return;
    }
    if (isAwaited) {
      // The text after the photo goes with it if it seems empty.
      flushPendingInputs();
      yield put(editor.handleImageDataCloseAction(idx));
      Toast.show(UPLOAD_FAILED);
    }
    yield put(editor.handleImageUploadFailureAction(toRequestFailure(failure)));
  }
}

export function* communityWriteSaga() {
  yield takeLatest(editor.handleLinkPreviewDataLoadAction, parseLink);
  yield takeLatest(editor.handleCarColorDataLoadAction, loadCarColors);
  yield takeLatest(editor.handleWriteSubmitAction, submitPost);
  yield takeLatest(editor.handleContentUpdateAction, updatePost);
  yield takeLatest(editor.handleContentDeleteAction, deletePost);
  yield takeEvery(editor.handleImageUploadAction, uploadImage);
}
