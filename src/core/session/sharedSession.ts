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
 * All browser tabs store their session in the same record of the browser's storage. When the user signs in or out in
 * one tab, the other tabs have to adopt the new session. Otherwise they would soon overwrite it with the old one.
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

/** Changes the session of this browser tab to the one that another tab has stored. */
function adoptSession(session: AuthState): void {
  const { dispatch, getState } = getStore();
  const hasSignedOutElsewhere = Boolean(getState().auth.accessToken) && !session.accessToken;
  const hasExpiredElsewhere = hasSignedOutElsewhere && session.isAwaited;
  if (hasExpiredElsewhere) {
    // Open the login in this tab as well, and keep the member's unsent texts.
    dispatch(expireSessionAction(''));
    return;
  }
  dispatch(followStoredSessionAction(session));
  identifyUser();
  if (hasSignedOutElsewhere) removeFormerMemberData();
}

/** Creates the storage in which redux-persist stores the session in a browser. All browser tabs share the session. */
export function createSharedSessionStorage() {
  /** The stored record, as this tab has last read or written it. Undefined before the first read. */
  let lastSeenRecord: string | undefined;

  /** If another browser tab has stored a new session, this tab adopts it. Returns true if there was a new session. */
  async function adoptSessionOfOtherTab(): Promise<boolean> {
    const record = await storage.getItem(RECORD);
    if (lastSeenRecord === undefined) return false; // This tab is still starting. It will soon read the session anyway.
    const session = readPersistedSlices(record).auth;
    if (!session) {
      // The user has cleared the browser's data, but has not signed out. So store this tab's session again.
      if (lastSeenRecord) await storage.setItem(RECORD, lastSeenRecord);
      return false;
    }
    if (isSameSession(lastSeenRecord, session)) return false;
    lastSeenRecord = record ?? '';
    adoptSession(session);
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
      // If another tab has stored a newer session, don't overwrite it. After this tab has adopted that
      // session, redux-persist calls `setItem` again.
      if (await adoptSessionOfOtherTab()) return;
      await storage.setItem(key, record);
      lastSeenRecord = record;
    },
    removeItem: storage.removeItem,
  };
}
