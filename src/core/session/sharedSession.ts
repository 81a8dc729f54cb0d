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

/**
 * The session of several browser tabs. They all store their persisted slices in the same record, and each tab writes
 * the whole record. When one tab has stored a new session, after a login for example, the others take it over.
 * Otherwise their next write would bring the old session back.
 */

/** The storage key that redux-persist uses. */
const RECORD = 'persist:root';

const SIGNED_OUT = authSlice.getInitialState();

const isSameSession = (record: string, session: AuthState) =>
  JSON.stringify(readPersistedSlices(record).auth ?? SIGNED_OUT) === JSON.stringify(session);

/**
 * Stores an expired session as signed out, with `isAwaited`. After a restart nobody is signed in, and the other open
 * tabs ask for the login as well.
 */
export const expiredSessionTransform = createTransform<AuthState, AuthState>(
  (session) => (session.isExpired ? clearMember(session) : session),
  null,
  { whitelist: ['auth'] },
);

/** Creates the storage for redux-persist in a browser. */
export function createSharedSessionStorage() {
  /** The record as this tab has last read or written it. Undefined before the first read. */
  let knownRecord: string | undefined;

  /** Takes over the session if another tab has stored a new one. Returns true if it had. */
  async function adoptStoredSession(): Promise<boolean> {
    const record = await storage.getItem(RECORD);
    if (knownRecord === undefined) return false;
    const session = readPersistedSlices(record).auth;
    if (!session) {
      // The user has cleared the browser's data. That is no logout, so write the session back for the next tab.
      if (knownRecord) await storage.setItem(RECORD, knownRecord);
      return false;
    }
    if (isSameSession(knownRecord, session)) return false;
    knownRecord = record ?? '';

    const { dispatch, getState } = getStore();
    const hasEnded = Boolean(getState().auth.accessToken) && !session.accessToken;
    if (hasEnded && session.isAwaited) {
      // The session has expired in the other tab. Open the login here as well, and keep the member's unsent texts.
      dispatch(expireSessionAction(''));
      return true;
    }
    dispatch(followStoredSessionAction(session));
    identifyUser();
    if (hasEnded) endMemberVisit();
    return true;
  }

  watchOtherTabs(() => void adoptStoredSession());

  return {
    async getItem(key: string): Promise<string | null> {
      const record = await storage.getItem(key);
      knownRecord = record ?? '';
      return record;
    },
    async setItem(key: string, record: string): Promise<void> {
      if (record === knownRecord) return;
      // A new session changes the store, so redux-persist soon calls this again with a record that contains it.
      if (await adoptStoredSession()) return;
      await storage.setItem(key, record);
      knownRecord = record;
    },
    removeItem: storage.removeItem,
  };
}
