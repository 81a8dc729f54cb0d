import type { PayloadAction } from '@reduxjs/toolkit';
import { call, put, takeEvery, takeLatest } from 'redux-saga/effects';

import { memberChangeAction } from '@/core/session/authSlice';
import { getMember } from '@/core/session/watchMember';
import { getStore } from '@/core/state/store';
import { isUploading } from '@/ui/pictures/upload';

import { isIdleEdit, type CommentDraft, type CommentDrafts } from './commentDrafts';
import { communityDetailSlice } from './communityDetailSlice';
import { keptWords } from './keptWords';

const { actions } = communityDetailSlice;

const comments = keptWords<Partial<CommentDraft>>('comment', (draft, place) => {
  // Of an edit that an earlier version of the app has kept, nobody knows whether it has changed anything.
  if (isIdleEdit(draft) || (place.endsWith('edit') && !draft.edited)) return undefined;
  // A photo that was still uploading is lost with the app.
  return isUploading(draft.photo) ? { ...draft, photo: {} } : draft;
});

function keep({ payload: { draftKey } }: PayloadAction<{ draftKey: string }>): void {
  void comments.keep(draftKey, getStore().getState().communityDetail.commentDrafts[draftKey]!);
}

/** What was begun before the app or the page ended, or before a logout, is there again. */
function* restore() {
  const member = getMember();
  if (!member) return;
  const drafts: CommentDrafts = yield call(comments.read, member);
  yield put(actions.handleCommentDraftsRestoreAction(drafts));
}

/** Keeps half-written comments on the device until they are sent or discarded, like half-written posts. */
export function* keptCommentSaga() {
  yield takeEvery(actions.handleCommentChangeAction, keep);
  yield takeEvery(actions.handleCommentDraftClearAction, ({ payload: draftKey }) => {
    void comments.drop([draftKey]);
  });
  yield takeLatest(memberChangeAction, restore);
  yield call(restore);
}
