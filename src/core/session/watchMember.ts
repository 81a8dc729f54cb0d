import type { QueryMeta } from '@tanstack/react-query';

import { queryClient, retryFailedQueries } from '@/core/api/query';
import { PERSONAL_KEYS, storage } from '@/core/state/storage';
import { getStore, type AppStore } from '@/core/state/store';

import { memberChangeAction, getMemberKey, memberLeftAction, type AuthState } from './authSlice';

/** Identifies the member who is signed in. Null for a guest. */
export const getSignedInMember = () => getMemberKey(getStore().getState().auth);

/** Storage key of the member to whom the stored `PERSONAL_KEYS` belong. */
const PERSONAL_RECORDS_OWNER = 'personalRecordsOf';

/** Removes the cached results of queries, and loads those again that an open screen needs. */
function resetQueries(shouldReset: (meta: QueryMeta) => boolean): void {
  for (const query of queryClient.getQueryCache().getAll()) {
    if (shouldReset(query.meta ?? {})) query.reset();
  }
  // Wait until the screens have rendered. After a logout, they disable the queries that need a member.
  setTimeout(retryFailedQueries);
}

/** Removes the recent searches and similar records from the device, unless they belong to the given member. */
async function removeRecordsOfOtherMember(member: string): Promise<void> {
  const owner = await storage.getItem(PERSONAL_RECORDS_OWNER);
  if (owner === member) return;
  if (owner) await storage.multiRemove(Object.values(PERSONAL_KEYS));
  await storage.setItem(PERSONAL_RECORDS_OWNER, member);
}

let draftOwner: ReturnType<typeof getMemberKey> = null;

/**
 * Identifies the member who has written the unsent texts on the screens. Stays the same if the session expires, because
 * the member may sign in again. Null after a logout.
 */
export const getDraftOwner = () => draftOwner;

/** Removes the former member's data and unsent texts. Call this after a logout, or when another member signs in. */
export function removeFormerMemberData(): void {
  draftOwner = null;
  getStore().dispatch(memberLeftAction());
  // This cache contains what the member has sent, and what still waits to be sent.
  queryClient.getMutationCache().clear();
}

/** Removes the cached query results of the former user. Otherwise the next user would see them. */
function resetQueriesOfFormerUser(previousSession: AuthState, session: AuthState): void {
  const previousMember = getMemberKey(previousSession);
  const isSameMember = getMemberKey(session) === previousMember;
  const isSameGuest = session.guestAccessToken === previousSession.guestAccessToken;
  // While a member was signed in, guest queries were sent with the member's token, and have returned the member's data.
  const haveGuestQueriesMemberData = previousMember !== null;
  resetQueries(({ isOfGuest, isSameForEveryone }) => {
    if (isOfGuest) return !isSameGuest || haveGuestQueriesMemberData;
    return !isSameMember && !isSameForEveryone;
  });
}

/** Watches the session. When a user signs in or out, this removes the data of the previous user. */
export function clearDataWhenMemberChanges(store: AppStore): void {
  let session = store.getState().auth;
  draftOwner = getMemberKey(session);

  store.subscribe(() => {
    const previousSession = session;
    session = store.getState().auth;
    const member = getMemberKey(session);
    const isSameMember = member === getMemberKey(previousSession);
    const isSameGuest = session.guestAccessToken === previousSession.guestAccessToken;
    const hasSignedInAgain = previousSession.isExpired && !session.isExpired;

    if (!isSameMember || !isSameGuest) resetQueriesOfFormerUser(previousSession, session);
    else if (hasSignedInAgain) retryFailedQueries();
    if (isSameMember) return;

    store.dispatch(memberChangeAction());
    // After a logout or an expired session, stop here. The unsent texts stay, because the same member may sign
    // in again. (The logout button removes them itself.)
    if (!member) return;
    void removeRecordsOfOtherMember(String(member));
    const isAnotherMember = draftOwner && draftOwner !== member;
    if (isAnotherMember) removeFormerMemberData();
    draftOwner = member;
  });
}
