import { queryClient } from '@/core/api/query';
import type { AppStore, RootState } from '@/core/state/store';

const whoIsSignedIn = ({ auth }: RootState) =>
  `${auth.accessToken && (auth.userId ?? auth.accessToken)} ${auth.guestAccessToken}`;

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

/**
 * The cache's keys name no member. So when another member or guest signs in, or the present one leaves, every
 * query is dropped that does not say `sameForEveryone`, and those on screen load anew.
 */
export function dropQueriesOnMemberChange(store: AppStore): void {
  let present = whoIsSignedIn(store.getState());
  store.subscribe(() => {
    const next = whoIsSignedIn(store.getState());
    if (next === present) return;
    present = next;
    dropMemberQueries();
  });
}
