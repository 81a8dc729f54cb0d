import type { QueryMeta } from '@tanstack/react-query';

import { queryClient, retryFailedQueries } from '@/core/api/query';
import { PERSONAL_KEYS, storage } from '@/core/state/storage';
import { getStore, type AppStore } from '@/core/state/store';

import { memberChangeAction, getMemberKey, memberLeftAction } from './authSlice';

/** The member who is signed in now, also after a new token. Null for a guest. Requests are sent for this member. */
export const getSignedInMember = () => getMemberKey(getStore().getState().auth);

/** Storage key of the member to whom the stored `PERSONAL_KEYS` belong. */
const PERSONAL_RECORDS_OWNER = 'personalRecordsOf';

/** Removes cached answers. Query keys don't contain the member, so the next one would see the answers of the last. */
function resetQueries(shouldReset: (meta: QueryMeta) => boolean): void {
  for (const query of queryClient.getQueryCache().getAll()) if (shouldReset(query.meta ?? {})) query.reset();
  // First let the screens render. After a logout they disable the queries that need a member, which would get a 401.
  setTimeout(retryFailedQueries);
}

/** Removes the recent searches and the like if they belong to another member. After a mere logout they stay. */
async function claimPersonalRecords(member: string): Promise<void> {
  const owner = await storage.getItem(PERSONAL_RECORDS_OWNER);
  if (owner === member) return;
  if (owner) await storage.multiRemove(Object.values(PERSONAL_KEYS));
  await storage.setItem(PERSONAL_RECORDS_OWNER, member);
}

let contentOwner: ReturnType<typeof getMemberKey> = null;

/**
 * The member to whom the unsent texts on the screens belong. After a session has expired this is still the same member,
 * who may sign in again. After a logout it is null.
 */
export const getContentOwner = () => contentOwner;

/** Removes what the last member has left in the app. Call this after a logout, or when another member signs in. */
export function endMemberVisit(): void {
  contentOwner = null;
  getStore().dispatch(memberLeftAction());
  // Finished mutations stay cached for minutes with the data that they sent. Paused ones would still be sent.
  queryClient.getMutationCache().clear();
}

/**
 * Notices every change of the member, whatever its cause: a login, a logout, an expired session, another browser tab.
 * Cached answers for the last member are then removed. The unsent texts stay if the same member signs in again.
 */
export function watchMember(store: AppStore): void {
  let session = store.getState().auth;
  contentOwner = getMemberKey(session);

  store.subscribe(() => {
    const previousSession = session;
    session = store.getState().auth;
    const member = getMemberKey(session);
    const previousMember = getMemberKey(previousSession);
    const isSameMember = member === previousMember;
    const isSameGuest = session.guestAccessToken === previousSession.guestAccessToken;

    if (!isSameMember || !isSameGuest) {
      // A guest's queries go out with the member's token while a member is signed in, and return the member's data.
      const isGuestDataOutdated = !isSameGuest || previousMember !== null;
      resetQueries(({ isOfGuest, isSameForEveryone }) =>
        isOfGuest ? isGuestDataOutdated : !isSameMember && !isSameForEveryone,
      );
    } else if (previousSession.isExpired && !session.isExpired) retryFailedQueries();
    if (isSameMember) return;

    store.dispatch(memberChangeAction());
    if (!member) return;
    void claimPersonalRecords(String(member));
    const isAnotherMember = contentOwner && contentOwner !== member;
    if (isAnotherMember) endMemberVisit();
    contentOwner = member;
  });
}
