import { takeEvery, takeLatest } from 'redux-saga/effects';

import { runLazyWorker } from '@/core/state/lazyWorkers';
import { takeUnlessRunning } from '@/core/state/takeUnlessRunning';
import * as editor from '@/posts/editorSlice';

/** Starts a worker for each request of the post editor. The workers are in `postWorkers.ts`, which is loaded later. */
export function* communityWriteSaga() {
  yield takeEvery(editor.handleLinkPreviewDataLoadAction, runLazyWorker);
  yield takeLatest(editor.handleCarColorDataLoadAction, runLazyWorker);
  yield takeUnlessRunning(editor.handleWriteSubmitAction, runLazyWorker);
  yield takeUnlessRunning(editor.handleContentUpdateAction, runLazyWorker);
  yield takeUnlessRunning(editor.handleContentDeleteAction, runLazyWorker, ({ payload }) => payload.id);
  yield takeEvery(editor.handleImageUploadAction, runLazyWorker);
}
