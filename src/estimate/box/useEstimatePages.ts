import {
  CancelledError,
  infiniteQueryOptions,
  useInfiniteQuery,
  type InfiniteData,
} from '@tanstack/react-query';
import { useId } from 'react';

import { usesGuestToken, queryClient } from '@/core/api/query';
import { getRefusal } from '@/core/api/requestFailure';
import { navigationDispatch, routeActions } from '@/core/navigation/navigation';
import { GUEST, GUEST_LOGIN } from '@/core/navigation/routeNames';
import { getSignedInMember } from '@/core/session/watchMember';
import { getStore } from '@/core/state/store';
import { Toast } from '@/ui/overlays/Toast';

import { requestEstimateList, requestGuestEstimateList } from './estimateBoxApi';
import type { EstimateRequestGroup } from './types';
import { useEstimateListParams } from './useEstimateListParams';

const NO_MORE = -1;

type Page = {
  groups: EstimateRequestGroup[];
  nextPage: number;
  /** Who was signed in. In a guest's box, too, a member is answered with the member's own requests. */
  member: ReturnType<typeof getSignedInMember>;
};

export const showBoxError = () => Toast.show('에러가 발생했습니다');

/** Deferred: the navigators lose a move that is made while they are still mounting the box. */
function replaceByGuestLogin(): void {
  const login = routeActions.replace(GUEST, { screen: GUEST_LOGIN, params: { from: 'mypage_estimate' } });
  setTimeout(() => navigationDispatch(login), 0);
}

async function loadPage(request: typeof requestEstimateList, page: number): Promise<Page> {
  const member = getSignedInMember();
  const { data: body } = await request(page);
  const { data: groups, page_index: nextPage = NO_MORE } = body ?? {};
  if (!Array.isArray(groups)) throw new Error('The reply has no list.');
  return { groups, nextPage, member };
}

/** A day that reaches over the end of a page stays one group. */
function appendPage(groups: EstimateRequestGroup[], page: EstimateRequestGroup[]): EstimateRequestGroup[] {
  const last = groups.at(-1);
  const [first, ...rest] = page;
  if (!last || last.date !== first?.date) return [...groups, ...page];
  return [...groups.slice(0, -1), { ...first, list: [...(last.list ?? []), ...(first.list ?? [])] }, ...rest];
}

const joinPages = ({ pages }: InfiniteData<Page>) => pages.map(({ groups }) => groups).reduce(appendPage);

/** The requests of the member or the guest, one page at a time. `groups` is absent until the first reply. */
export function useEstimatePages() {
  const { isGuest } = useEstimateListParams();
  const list = infiniteQueryOptions({
    // Each visit has a list of its own: nobody is shown that of a former guest.
    queryKey: ['estimateBox', useId()],
    queryFn: ({ pageParam: page }) =>
      loadPage(isGuest ? requestGuestEstimateList : requestEstimateList, page),
    initialPageParam: 0,
    getNextPageParam: ({ nextPage, member }) =>
      nextPage === NO_MORE || (isGuest && member !== getSignedInMember()) ? undefined : nextPage,
    retry: false,
    networkMode: 'always',
    // The same requests, loaded anew, are news too: the one-click offer may come back.
    structuralSharing: false,
    ...(isGuest && usesGuestToken),
  });
  const query = useInfiniteQuery({ ...list, select: joinPages, enabled: false });

  function tellFailure(failure: unknown): void {
    // The member has changed.
    if (failure instanceof CancelledError) return;
    const refusal = getRefusal(failure);
    if (isGuest && refusal?.data?.error_code === 401) replaceByGuestLogin();
    // The client has answered a member's 401 already.
    else if (isGuest || refusal?.status !== 401) showBoxError();
  }

  function load(request: () => Promise<unknown>): void {
    if (isGuest && !getStore().getState().auth.guestAccessToken) replaceByGuestLogin();
    else if (!queryClient.isFetching({ queryKey: list.queryKey })) request().catch(tellFailure);
    else if (isGuest) Toast.show('요청 중입니다.');
  }

  return {
    groups: query.data,
    isLoading: query.isFetching,
    hasFailed: query.isError,
    hasMore: query.hasNextPage,
    /** The list stays until the first page has come, which then takes its place. */
    reload: () => load(() => queryClient.infiniteQuery({ ...list, pages: 1, staleTime: 0 })),
    loadMore: () => load(() => query.fetchNextPage({ throwOnError: true })),
    dropLoad: () => void queryClient.cancelQueries({ queryKey: list.queryKey }),
  };
}
