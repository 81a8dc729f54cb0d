import { takeEvery, takeLatest, takeLeading } from 'redux-saga/effects';

import { runLateWorker } from '@/core/state/lateWorkers';
import * as editor from '@/posts/editorSlice';

/** The workers are in `postWorkers.ts`. Visitors who only read do without them. */
export function* communityWriteSaga() {
  yield takeEvery(editor.handleLinkPreviewDataLoadAction, runLateWorker);
  yield takeLatest(editor.handleCarColorDataLoadAction, runLateWorker);
  yield takeLeading(editor.handleWriteSubmitAction, runLateWorker);
  yield takeLeading(editor.handleContentUpdateAction, runLateWorker);
  yield takeLeading(editor.handleContentDeleteAction, runLateWorker);
  yield takeEvery(editor.handleImageUploadAction, runLateWorker);
}
