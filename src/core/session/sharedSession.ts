import { createTransform } from 'redux-persist';

import { readPersistedSlices } from '@/core/state/persistedSlices';
import { storage } from '@/core/state/storage';
import { getStore } from '@/core/state/store';
import { watchOtherTabs } from '@/platform/otherTabs';

import {
  authSlice,
  clearMember,
  expireSessionAction,
  followStoredSessionAction,
  type AuthState,
} from './authSlice';
import { identifyUser } from './identifyUser';
import { endMemberVisit } from './watchMember';

const RECORD = 'persist:root';

const SIGNED_OUT = authSlice.getInitialState();

const isSameSession = (record: string, session: AuthState) =>
  JSON.stringify(readPersistedSlices(record).auth ?? SIGNED_OUT) === JSON.stringify(session);

/** A refused session is not stored: after a restart nobody is signed in, and the other tabs go on as guests. */
export const expiredSessionTransform = createTransform<AuthState, AuthState>(
  (session) => (session.isExpired ? clearMember(session) : session),
  null,
  { whitelist: ['auth'] },
);

/**
 * The storage of the persisted record in a browser, where all tabs share it and each writes it whole.
 * A tab follows the session that another has stored, and never writes its own older one over it.
 */
export function createSharedSessionStorage() {
  /** The record as this tab last read or wrote it. */
  let known: string | undefined;

  /** True when another tab has stored a session since. */
  async function follow(): Promise<boolean> {
    const record = await storage.getItem(RECORD);
    if (known === undefined) return false;
    const session = readPersistedSlices(record).auth;
    if (!session) {
      // Whoever clears the browser's data logs nobody out. The next tab finds the session there again.
      if (known) await storage.setItem(RECORD, known);
      return false;
    }
    if (isSameSession(known, session)) return false;
    known = record ?? '';
    const { dispatch, getState } = getStore();
    const isEnd = Boolean(getState().auth.accessToken) && !session.accessToken;
    if (isEnd && session.isAwaited) {
      // The member is asked to sign in again there. What is written here waits for that, too.
      dispatch(expireSessionAction(''));
      return true;
    }
    dispatch(followStoredSessionAction(session));
    identifyUser();
    if (isEnd) endMemberVisit();
    return true;
  }

  watchOtherTabs(() => void follow());

  return {
    async getItem(key: string): Promise<string | null> {
      const record = await storage.getItem(key);
      known = record ?? '';
      return record;
    },
    async setItem(key: string, record: string): Promise<void> {
      // What a tab reports changes nothing in it.
      if (record === known) return;
      // Following changes the store, and that brings a new write with the right session.
      if (await follow()) return;
      await storage.setItem(key, record);
      known = record;
    },
    removeItem: storage.removeItem,
  };
}
