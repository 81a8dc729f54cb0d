import type { QueryMeta } from '@tanstack/react-query';

import { queryClient, retryFailedQueries } from '@/core/api/query';
import { PERSONAL_KEYS, storage } from '@/core/state/storage';
import { getStore, type AppStore } from '@/core/state/store';

import { memberChangeAction, getMemberKey, memberLeftAction } from './authSlice';

/** The member who is signed in now, also after a new token. Null for a guest. Requests are sent for this member. */
export const getSignedInMember = () => getMemberKey(getStore().getState().auth);

/** Storage key of the member to whom the stored `PERSONAL_KEYS` belong. */
const PERSONAL_RECORDS_OWNER = 'personalRecordsOf';

/**
 * Removes cached query results, and loads those that are on the screen again. Query keys don't contain the member, so a
 * new member would otherwise see the former member's data.
 */
function resetQueries(shouldReset: (meta: QueryMeta) => boolean): void {
  for (const query of queryClient.getQueryCache().getAll()) {
    if (shouldReset(query.meta ?? {})) query.reset();
  }
  // First let the screens render. After a logout they disable the queries that need a member and would get a 401.
  setTimeout(retryFailedQueries);
}

/**
 * Recent searches and similar records on the device belong to the member who signed in last. This removes them when
 * another member signs in. After a logout they stay, because the same member may sign in again.
 */
async function removeRecordsOfOtherMember(member: string): Promise<void> {
  const owner = await storage.getItem(PERSONAL_RECORDS_OWNER);
  if (owner === member) return;
  if (owner) await storage.multiRemove(Object.values(PERSONAL_KEYS));
  await storage.setItem(PERSONAL_RECORDS_OWNER, member);
}

let draftOwner: ReturnType<typeof getMemberKey> = null;

/**
 * The member to whom the unsent texts on the screens belong. After a session has expired this is still the same member,
 * who may sign in again. After a logout it is null.
 */
export const getDraftOwner = () => draftOwner;

/**
 * Removes the former member's data from the app, also unsent texts. Call this after a logout, or when another member
 * signs in.
 */
export function removeFormerMemberData(): void {
  draftOwner = null;
  getStore().dispatch(memberLeftAction());
  // The cache still has the data that finished mutations have sent. If a mutation is still waiting, this drops it.
  queryClient.getMutationCache().clear();
}

/**
 * Removes cached data whenever another member or guest signs in or out, whatever the cause: a login, a logout, an
 * expired session, another browser tab. Unsent texts stay if the same member signs in again.
 */
export function clearDataWhenMemberChanges(store: AppStore): void {
  let session = store.getState().auth;
  draftOwner = getMemberKey(session);

  store.subscribe(() => {
    const previousSession = session;
    session = store.getState().auth;
    const member = getMemberKey(session);
    const previousMember = getMemberKey(previousSession);
    const isSameMember = member === previousMember;
    const isSameGuest = session.guestAccessToken === previousSession.guestAccessToken;
    const hasSignedInAgain = previousSession.isExpired && !session.isExpired;

    if (!isSameMember || !isSameGuest) {
      // While a member is signed in, the queries of a guest are sent with the member's token, and return the member's
      // data. These must go when the member leaves.
      const isGuestDataOutdated = !isSameGuest || previousMember !== null;
      resetQueries(({ isOfGuest, isSameForEveryone }) =>
        isOfGuest ? isGuestDataOutdated : !isSameMember && !isSameForEveryone,
      );
    } else if (hasSignedInAgain) {
      retryFailedQueries();
    }
    if (isSameMember) return;

    store.dispatch(memberChangeAction());
    if (!member) return;
    void removeRecordsOfOtherMember(String(member));
    const isAnotherMember = draftOwner && draftOwner !== member;
    if (isAnotherMember) removeFormerMemberData();
    draftOwner = member;
  });
}
