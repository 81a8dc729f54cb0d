import type { QueryMeta } from '@tanstack/react-query';

import { queryClient, retryFailedQueries } from '@/core/api/query';
import { PERSONAL_KEYS, storage } from '@/core/state/storage';
import { getStore, type AppStore } from '@/core/state/store';

import { memberChangeAction, getMemberKey, memberLeftAction, type AuthState } from './authSlice';

/** The member who is signed in now, also after a new token. Null for a guest. Requests are sent for this member. */
export const getSignedInMember = () => getMemberKey(getStore().getState().auth);

/** Storage key of the member to whom the stored `PERSONAL_KEYS` belong. */
const PERSONAL_RECORDS_OWNER = 'personalRecordsOf';

/** Removes the cached results of queries. Those that an open screen needs are loaded again. */
function resetQueries(shouldReset: (meta: QueryMeta) => boolean): void {
  for (const query of queryClient.getQueryCache().getAll()) {
    if (shouldReset(query.meta ?? {})) query.reset();
  }
  // First let the screens render. After a logout, they disable the queries that need a member.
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
 * The member who has written the unsent texts on the screens. Still the same after the session has expired, because the
 * member may sign in again. Null after a logout.
 */
export const getDraftOwner = () => draftOwner;

/** Removes the former member's data and unsent texts. Call this after a logout, or when another member signs in. */
export function removeFormerMemberData(): void {
  draftOwner = null;
  getStore().dispatch(memberLeftAction());
  // Mutations still contain what the member has sent. This also drops those that wait to be sent.
  queryClient.getMutationCache().clear();
}

/** Removes the cached query results of the former user. Otherwise the next user would see them. */
function resetQueriesOfFormerUser(previousSession: AuthState, session: AuthState): void {
  const previousMember = getMemberKey(previousSession);
  const isSameMember = getMemberKey(session) === previousMember;
  const isSameGuest = session.guestAccessToken === previousSession.guestAccessToken;
  // While a member is signed in, the queries of a guest are sent with the member's token, and return the member's data.
  const hasMemberData = previousMember !== null;
  resetQueries(({ isOfGuest, isSameForEveryone }) => {
    if (isOfGuest) return !isSameGuest || hasMemberData;
    return !isSameMember && !isSameForEveryone;
  });
}

/** Removes a user's data as soon as another user signs in, or the user signs out. */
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
    // Keep the unsent texts, because the member may sign in again. The logout button removes them itself.
    if (!member) return;
    void removeRecordsOfOtherMember(String(member));
    const isAnotherMember = draftOwner && draftOwner !== member;
    if (isAnotherMember) removeFormerMemberData();
    draftOwner = member;
  });
}
