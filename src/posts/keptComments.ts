import type { PayloadAction } from '@reduxjs/toolkit';
import { AppState } from 'react-native';
import { eventChannel } from 'redux-saga';
import { call, select, takeEvery, takeLatest } from 'redux-saga/effects';

import { memberChangeAction } from '@/core/session/authSlice';
import { storage } from '@/core/state/storage';
import { getStore, type RootState } from '@/core/state/store';
import { isUploading } from '@/ui/pictures/upload';

import { isIdleEdit, type CommentDraft, type CommentDrafts } from './commentDrafts';
import { communityDetailSlice } from './communityDetailSlice';
import { flushPendingInputs } from './inputs/pendingInputs';

const { actions } = communityDetailSlice;

const folderOf = (userId: number) => `draft/comment/${userId}/`;

const selectUserId = ({ auth }: RootState) => auth.userId;

/** What each place holds, as this tab has read or written it. Another tab may have sent it since. */
const known = new Map<string, string>();

const goesToBackground = () =>
  eventChannel<true>((emit) => {
    const listener = AppState.addEventListener('change', (state) => state !== 'active' && emit(true));
    return () => listener.remove();
  });

/** The system may end the app now, or a browser the page. */
function keep(): void {
  flushPendingInputs();
  const { auth, communityDetail } = getStore().getState();
  if (auth.userId === null) return;
  for (const [draftKey, draft] of Object.entries(communityDetail.commentDrafts)) {
    const place = folderOf(auth.userId) + draftKey;
    const text = JSON.stringify(draft);
    if (known.get(place) === text) continue;
    known.set(place, text);
    storage.setItem(place, text).catch(() => undefined);
  }
}

/** A photo that was still uploading is lost with the app. */
function revive(text: string): Partial<CommentDraft> {
  const draft: Partial<CommentDraft> = JSON.parse(text);
  return isUploading(draft.photo) ? { ...draft, photo: {} } : draft;
}

async function readKept(userId: number): Promise<CommentDrafts> {
  const folder = folderOf(userId);
  const places = (await storage.getAllKeys()).filter((key) => key.startsWith(folder));
  const drafts: CommentDrafts = {};
  for (const [place, text] of await storage.multiGet(places)) {
    if (!text) continue;
    const draft = revive(text);
    // Of an edit that an earlier version of the app has kept, nobody knows whether it has changed anything.
    if (isIdleEdit(draft) || (place.endsWith('edit') && !draft.edited)) continue;
    drafts[place.slice(folder.length)] = draft;
    known.set(place, JSON.stringify(draft));
  }
  return drafts;
}

/** What was begun before the app or the page ended is there again. */
function* restore() {
  const userId: number | null = yield select(selectUserId);
  if (userId === null) return;
  try {
    const drafts: CommentDrafts = yield call(readKept, userId);
    getStore().dispatch(actions.handleCommentDraftsRestoreAction(drafts));
  } catch {
    // The device denies its storage. What is in the app stays there.
  }
}

function* drop({ payload: draftKey }: PayloadAction<string>) {
  const userId: number | null = yield select(selectUserId);
  if (userId === null) return;
  const place = folderOf(userId) + draftKey;
  known.delete(place);
  storage.removeItem(place).catch(() => undefined);
}

/** From the press on: the app may end before anybody knows whether it has arrived. */
const setsMark = (action: unknown) =>
  actions.handleCommentChangeAction.match(action) && 'mayHaveArrived' in action.payload.change;

/** Keeps half-written comments on the device until they are sent or discarded, like half-written posts. */
export function* keptCommentSaga() {
  yield takeEvery(goesToBackground(), keep);
  yield takeEvery(setsMark, keep);
  yield takeEvery(actions.handleCommentDraftClearAction, drop);
  yield takeLatest(memberChangeAction, restore);
  yield call(restore);
}
