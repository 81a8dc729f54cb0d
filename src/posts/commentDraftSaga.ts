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
  // An earlier version of the app stored edits without the original comment. Such an edit can't be compared with the
  // original, so don't restore it.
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
    // The user may also have written drafts as a guest, before the login. These are not on the device yet, so store all
    // drafts once.
    Object.keys(getDrafts()).forEach(saveDraft);
  }
  yield takeEvery(actions.handleCommentChangeAction, ({ payload }) => saveDraft(payload.draftKey));
  yield takeEvery(
    actions.handleCommentDraftClearAction,
    ({ payload: draftKey }) => void storedComments.remove([draftKey]),
  );
}

/** Stores unsent comments on the device, so that they survive a restart and a logout. */
export function* commentDraftSaga() {
  // The next login or logout ends the race. `restoreAndSaveDrafts` then starts again for the new user.
  while (true) yield race([call(restoreAndSaveDrafts), take(memberChangeAction)]);
}
