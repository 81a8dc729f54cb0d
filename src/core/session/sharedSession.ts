import { createTransform } from 'redux-persist';

import { readPersistedSlices } from '@/core/state/persistedSlices';
import { storage } from '@/core/state/storage';
import { getStore } from '@/core/state/store';
import { watchOtherTabs } from '@/platform/otherTabs';

import {
  authSlice,
  getSignedOutState,
  expireSessionAction,
  followStoredSessionAction,
  type AuthState,
} from './authSlice';
import { identifyUser } from './identifyUser';
import { removeFormerMemberData } from './watchMember';

/**
 * All browser tabs store their persisted slices in the same record, and each tab writes the whole record. When the user
 * signs in or out in one tab, the others have to follow. Otherwise their next write would bring the old session back.
 */

/** The storage key that redux-persist uses. */
const RECORD = 'persist:root';

const SIGNED_OUT = authSlice.getInitialState();

const isSameSession = (record: string, session: AuthState) =>
  JSON.stringify(readPersistedSlices(record).auth ?? SIGNED_OUT) === JSON.stringify(session);

/** Stores an expired session as signed out. The other open tabs then ask for the login as well. */
export const expiredSessionTransform = createTransform<AuthState, AuthState>(
  (session) => (session.isExpired ? getSignedOutState(session) : session),
  null,
  { whitelist: ['auth'] },
);

/** Creates the storage that redux-persist uses in a browser. It also follows the session of the other tabs. */
export function createSharedSessionStorage() {
  /** The record that this tab has last read or written. Undefined before the first read. */
  let lastSeenRecord: string | undefined;

  /** If another browser tab has stored a new session, this tab adopts it. Returns true if there was a new session. */
  async function adoptSessionOfOtherTab(): Promise<boolean> {
    const record = await storage.getItem(RECORD);
    if (lastSeenRecord === undefined) return false; // redux-persist will soon read the session itself.
    const session = readPersistedSlices(record).auth;
    if (!session) {
      // The user has cleared the browser's data. That is no logout, so store the session again.
      if (lastSeenRecord) await storage.setItem(RECORD, lastSeenRecord);
      return false;
    }
    if (isSameSession(lastSeenRecord, session)) return false;
    lastSeenRecord = record ?? '';

    const { dispatch, getState } = getStore();
    const hasSignedOutElsewhere = Boolean(getState().auth.accessToken) && !session.accessToken;
    if (hasSignedOutElsewhere && session.isAwaited) {
      // The session has expired in the other tab. Open the login here as well, and keep the member's unsent texts.
      dispatch(expireSessionAction(''));
      return true;
    }
    dispatch(followStoredSessionAction(session));
    identifyUser();
    if (hasSignedOutElsewhere) removeFormerMemberData();
    return true;
  }

  watchOtherTabs(() => void adoptSessionOfOtherTab());

  return {
    async getItem(key: string): Promise<string | null> {
      const record = await storage.getItem(key);
      lastSeenRecord = record ?? '';
      return record;
    },
    async setItem(key: string, record: string): Promise<void> {
      if (record === lastSeenRecord) return;
      // Don't overwrite a newer session from another tab. This tab adopts it, and redux-persist soon writes it again.
      if (await adoptSessionOfOtherTab()) return;
      await storage.setItem(key, record);
      lastSeenRecord = record;
    },
    removeItem: storage.removeItem,
  };
}
