import { call, put, race, take, takeEvery } from 'redux-saga/effects';

import { memberChangeAction } from '@/core/session/authSlice';
import { getSignedInMember } from '@/core/session/watchMember';
import { getStore } from '@/core/state/store';
import { isUploading } from '@/ui/pictures/upload';

import { isUnchangedEdit, type CommentDraft, type CommentDrafts } from './commentDrafts';
import { communityDetailSlice } from './communityDetailSlice';
import { createDraftStorage } from './draftStorage';

const { actions } = communityDetailSlice;

const storedComments = createDraftStorage<Partial<CommentDraft>>('draft/comment', (draft, draftKey) => {
  // An earlier version of the app stored edits without the original comment. Whether such an edit has changed anything
  // is unknown, so it is not restored.
  const isEditWithoutOriginal = draftKey.endsWith('edit') && !draft.edited;
  if (isUnchangedEdit(draft) || isEditWithoutOriginal) return undefined;
  // The app has ended during the upload of this photo. The picked file may be gone by now, so remove it from the draft.
  return isUploading(draft.photo) ? { ...draft, photo: {} } : draft;
});

const getDrafts = () => getStore().getState().communityDetail.commentDrafts;

const saveDraft = (draftKey: string) => void storedComments.save(draftKey, getDrafts()[draftKey]!);

/** Restores the member's drafts from the device, and then stores every change. */
function* restoreAndSaveDrafts() {
  const member = getSignedInMember();
  if (member) {
    const drafts: CommentDrafts = yield call(storedComments.read, member);
    yield put(actions.handleCommentDraftsRestoreAction(drafts));
    // The restored drafts now include what the user has written before the login, as a guest. So save them all. An
    // earlier save would have overwritten the member's stored drafts.
    Object.keys(getDrafts()).forEach(saveDraft);
  }
  yield takeEvery(actions.handleCommentChangeAction, ({ payload }) => saveDraft(payload.draftKey));
  yield takeEvery(
    actions.handleCommentDraftClearAction,
    ({ payload: draftKey }) => void storedComments.remove([draftKey]),
  );
}

/**
 * Stores unsent comments on the device, so that they survive a restart and a logout. `restoreAndSaveDrafts` runs until
 * the next login or logout, and then starts again for the new user.
 */
export function* commentDraftSaga() {
  while (true) yield race([call(restoreAndSaveDrafts), take(memberChangeAction)]);
}
