import { createTransform } from 'redux-persist';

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
import { forgetMember } from './watchMember';

const RECORD = 'persist:root';

/** The session in a persisted record. One that is missing or unreadable is signed out, as at a launch. */
function sessionOf(record: string | null): AuthState {
  try {
    const { auth } = JSON.parse(record ?? '') as { auth: string };
    return (JSON.parse(auth) as AuthState | null) ?? authSlice.getInitialState();
  } catch {
    return authSlice.getInitialState();
  }
}

/** A refused session is not stored: after a restart nobody is signed in, and the other tabs go on as guests. */
export const withoutExpired = createTransform<AuthState, AuthState>(
  (session) => (session.isExpired ? clearMember(session) : session),
  null,
  { whitelist: ['auth'] },
);

/**
 * The storage of the persisted record in a browser, where all tabs share it and each writes it whole.
 * A tab follows the session that another has stored, and never writes its own older one over it.
 */
export function createSharedSessionStorage() {
  /** The stored session as this tab last read or wrote it. */
  let known: string | undefined;

  /** True when another tab has stored a session since. */
  async function follow(): Promise<boolean> {
    const session = sessionOf(await storage.getItem(RECORD));
    if (known === undefined || known === JSON.stringify(session)) return false;
    known = JSON.stringify(session);
    const { dispatch, getState } = getStore();
    const isEnd = Boolean(getState().auth.accessToken) && !session.accessToken;
    if (isEnd && session.isAwaited) {
      // The member is asked to sign in again there. What is written here waits for that, too.
      dispatch(expireSessionAction(''));
      return true;
    }
    dispatch(followStoredSessionAction(session));
    identifyUser();
    if (isEnd) forgetMember();
    return true;
  }

  // A browser that denies access to its storage has no session to follow.
  watchOtherTabs(() => void follow().catch(() => false));

  return {
    async getItem(key: string): Promise<string | null> {
      const record = await storage.getItem(key);
      known = JSON.stringify(sessionOf(record));
      return record;
    },
    async setItem(key: string, record: string): Promise<void> {
      // Following changes the store, and that brings a new write with the right session.
      if (await follow()) return;
      await storage.setItem(key, record);
      known = JSON.stringify(sessionOf(record));
    },
    removeItem: (key: string) => storage.removeItem(key),
  };
}
