import { call, put, race, take, takeEvery } from 'redux-saga/effects';

import { memberChangeAction } from '@/core/session/authSlice';
import { getSignedInMember } from '@/core/session/watchMember';
import { getStore } from '@/core/state/store';
import { isUploading } from '@/ui/pictures/upload';

import { isUnchangedEdit, type CommentDraft, type CommentDrafts } from './commentDrafts';
import { communityDetailSlice } from './communityDetailSlice';
import { createDraftStorage } from './draftStorage';

const { actions } = communityDetailSlice;

const comments = createDraftStorage<Partial<CommentDraft>>('draft/comment', (draft, place) => {
  // Of an edit that an earlier version of the app has kept, nobody knows whether it has changed anything.
  if (isUnchangedEdit(draft) || (place.endsWith('edit') && !draft.edited)) return undefined;
  // A photo that was still uploading is lost with the app.
  return isUploading(draft.photo) ? { ...draft, photo: {} } : draft;
});

const readDrafts = () => getStore().getState().communityDetail.commentDrafts;

const keep = (draftKey: string) => void comments.save(draftKey, readDrafts()[draftKey]!);

/** What was begun before the app or the page ended, or before a logout, is there again. Only then is it written anew. */
function* follow() {
  const member = getSignedInMember();
  if (member) {
    const drafts: CommentDrafts = yield call(comments.read, member);
    yield put(actions.handleCommentDraftsRestoreAction(drafts));
    Object.keys(readDrafts()).forEach(keep);
  }
  yield takeEvery(actions.handleCommentChangeAction, ({ payload }) => keep(payload.draftKey));
  yield takeEvery(actions.handleCommentDraftClearAction, ({ payload }) => void comments.remove([payload]));
}

/** Keeps half-written comments on the device until they are sent or discarded, like half-written posts. */
export function* commentDraftSaga() {
  while (true) yield race([call(follow), take(memberChangeAction)]);
}
