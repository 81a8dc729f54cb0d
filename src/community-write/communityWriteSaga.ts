import { takeEvery, takeLatest } from 'redux-saga/effects';

import { runLateWorker } from '@/core/state/lateWorkers';
import { takeOne } from '@/core/state/takeOne';
import * as editor from '@/posts/editorSlice';

/** The workers are in `postWorkers.ts`. Visitors who only read do without them. */
export function* communityWriteSaga() {
  yield takeEvery(editor.handleLinkPreviewDataLoadAction, runLateWorker);
  yield takeLatest(editor.handleCarColorDataLoadAction, runLateWorker);
  yield takeOne(editor.handleWriteSubmitAction, runLateWorker);
  yield takeOne(editor.handleContentUpdateAction, runLateWorker);
  yield takeOne(editor.handleContentDeleteAction, runLateWorker, ({ payload }) => payload.id);
  yield takeEvery(editor.handleImageUploadAction, runLateWorker);
}
