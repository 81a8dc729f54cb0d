import { queryClient, retryFailedQueries } from '@/core/api/query';
import { PERSONAL_KEYS, storage } from '@/core/state/storage';
import { getStore, type AppStore, type RootState } from '@/core/state/store';

import { memberChangeAction, memberKeyOf, otherMemberAction } from './authSlice';

const RECORDS_KEEPER = 'personalRecordsOf';

/** Texts of the session's three parts. Nobody is "null", and an expired session is still the member's. */
const describeSession = ({ auth }: RootState) => ({
  member: String(memberKeyOf(auth)),
  guest: String(auth.guestAccessToken),
  isExpired: auth.isExpired,
});

/** The keys of the cache name no member: only what says `sameForEveryone` may stay. */
function dropMemberQueries(): void {
  const dropped = queryClient.getQueryCache().findAll({ predicate: ({ meta }) => !meta?.isSameForEveryone });
  dropped.forEach((query) => query.reset());
  // Screens first switch off the queries that need a member: signed out, those would be refused with a 401.
  setTimeout(() => {
    void queryClient.refetchQueries(
      { type: 'active', predicate: (query) => dropped.includes(query) && query.state.data === undefined },
      { cancelRefetch: false },
    );
  });
}

/** Whose words and screens may be open. Those of a member outlast an expired session, but no logout. */
let owner = 'null';

function beginAnew(): void {
  getStore().dispatch(otherMemberAction());
  // Finished ones stay there for minutes with what they sent, and those that wait for the network would go out.
  queryClient.getMutationCache().clear();
}

/** After a logout somebody else may begin as a guest, and keeps what that one has begun through the next login. */
export function forgetMember(): void {
  owner = 'null';
  beginAnew();
}

/**
 * The one place that knows when the member changes, whichever way that happens: a login, a logout, a refused token,
 * another browser tab. A member who signs in again after the session has expired finds everything as it was.
 */
export function watchMember(store: AppStore): void {
  let before = describeSession(store.getState());
  owner = before.member;
  /** Whose searches the device keeps. Unlike screens, they outlast a restart. */
  let keeper: string | null = null;
  storage.getItem(RECORDS_KEEPER).then(
    (kept) => (keeper ??= kept),
    () => undefined,
  );

  function claimRecords(member: string): void {
    if (keeper === member) return;
    if (keeper !== null) storage.multiRemove(Object.values(PERSONAL_KEYS)).catch(() => undefined);
    keeper = member;
    storage.setItem(RECORDS_KEEPER, member).catch(() => undefined);
  }

  store.subscribe(() => {
    const now = describeSession(store.getState());
    const { member, guest, isExpired } = before;
    before = now;
    if (now.member !== member || now.guest !== guest) dropMemberQueries();
    else if (isExpired && !now.isExpired) retryFailedQueries();
    if (now.member === member) return;

    store.dispatch(memberChangeAction());
    if (now.member === 'null') return;
    claimRecords(now.member);
    if (now.member === owner) return;
    const isOther = owner !== 'null';
    owner = now.member;
    if (isOther) beginAnew();
  });
}
