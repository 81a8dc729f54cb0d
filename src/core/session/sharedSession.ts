import { createTransform } from 'redux-persist';

import { readPersistedSlices } from '@/core/state/persistedSlices';
import { storage } from '@/core/state/storage';
import { getStore } from '@/core/state/store';
import { watchOtherTabs } from '@/platform/otherTabs';

import {
  authSlice,
  signOutMember,
  expireSessionAction,
  followStoredSessionAction,
  type AuthState,
} from './authSlice';
import { identifyUser } from './identifyUser';
import { removeFormerMemberData } from './watchMember';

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
  (session) => (session.isExpired ? signOutMember(session) : session),
  null,
  { whitelist: ['auth'] },
);

/** Creates the storage that redux-persist uses in a browser. It also follows the session of the other tabs. */
export function createSharedSessionStorage() {
  /** The record as this tab has last read or written it. Undefined before the first read. */
  let knownRecord: string | undefined;

  /**
   * Checks if another browser tab has stored a new session, and then uses that session in this tab as well. Returns
   * true if there was a new one. `knownRecord` is what this tab has last read or written.
   */
  async function adoptStoredSession(): Promise<boolean> {
    const record = await storage.getItem(RECORD);
    if (knownRecord === undefined) return false; // redux-persist will soon read the session itself.
    const session = readPersistedSlices(record).auth;
    if (!session) {
      // The user has cleared the browser's data. That is no logout, so write the session back for the next tab.
      if (knownRecord) await storage.setItem(RECORD, knownRecord);
      return false;
    }
    if (isSameSession(knownRecord, session)) return false;
    knownRecord = record ?? '';

    const { dispatch, getState } = getStore();
    const isSignedOutNow = Boolean(getState().auth.accessToken) && !session.accessToken;
    if (isSignedOutNow && session.isAwaited) {
      // The session has expired in the other tab. Open the login here as well, and keep the member's unsent texts.
      dispatch(expireSessionAction(''));
      return true;
    }
    dispatch(followStoredSessionAction(session));
    identifyUser();
    if (isSignedOutNow) removeFormerMemberData();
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
