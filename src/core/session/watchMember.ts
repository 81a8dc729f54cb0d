import type { QueryMeta } from '@tanstack/react-query';

import { queryClient, retryFailedQueries } from '@/core/api/query';
import { PERSONAL_KEYS, storage } from '@/core/state/storage';
import { getStore, type AppStore } from '@/core/state/store';

import { memberChangeAction, getMemberKey, memberLeftAction } from './authSlice';

/** Who is signed in now, for all that is asked of a server or opened. A new token is still the same member's. */
export const getSignedInMember = () => getMemberKey(getStore().getState().auth);

const RECORDS_KEEPER = 'personalRecordsOf';

/** The keys of the cache name neither members nor guests. */
function dropQueries(isTheirs: (meta: QueryMeta) => boolean): void {
  for (const query of queryClient.getQueryCache().getAll()) if (isTheirs(query.meta ?? {})) query.reset();
  // Screens first switch off the queries that need a member: signed out, those would be refused with a 401.
  setTimeout(retryFailedQueries);
}

/** What somebody has looked for stays on the device through a restart and a logout, until another member signs in. */
async function claimRecords(member: string): Promise<void> {
  const keeper = await storage.getItem(RECORDS_KEEPER);
  if (keeper === member) return;
  if (keeper) await storage.multiRemove(Object.values(PERSONAL_KEYS));
  await storage.setItem(RECORDS_KEEPER, member);
}

let writer: ReturnType<typeof getMemberKey> = null;

/** Whose words the screens hold, for all that is typed or sent. They outlast an expired session, but no logout. */
export const getContentOwner = () => writer;

/** After a logout somebody else may begin as a guest, and keeps what that one has begun through the next login. */
export function endMemberVisit(): void {
  writer = null;
  getStore().dispatch(memberLeftAction());
  // Finished ones stay there for minutes with what they sent, and those that wait for the network would go out.
  queryClient.getMutationCache().clear();
}

/**
 * The one place that knows when the member changes, whichever way that happens: a login, a logout, a refused token,
 * another browser tab. A member who signs in again after the session has expired finds everything as it was.
 */
export function watchMember(store: AppStore): void {
  let session = store.getState().auth;
  writer = getMemberKey(session);

  store.subscribe(() => {
    const before = session;
    session = store.getState().auth;
    const member = getMemberKey(session);
    const isSame = member === getMemberKey(before);
    const isOtherGuest = session.guestAccessToken !== before.guestAccessToken;
    // To a member, the guest's box has shown the member's own requests.
    const isGuestOver = isOtherGuest || getMemberKey(before) !== null;
    if (!isSame || isOtherGuest)
      dropQueries(({ isOfGuest, isSameForEveryone }) =>
        isOfGuest ? isGuestOver : !isSame && !isSameForEveryone,
      );
    else if (before.isExpired && !session.isExpired) retryFailedQueries();
    if (isSame) return;

    store.dispatch(memberChangeAction());
    if (!member) return;
    void claimRecords(String(member));
    if (writer && writer !== member) endMemberVisit();
    writer = member;
  });
}
