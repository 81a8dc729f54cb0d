import {
  CancelledError,
  infiniteQueryOptions,
  useInfiniteQuery,
  type InfiniteData,
} from '@tanstack/react-query';
import { useId } from 'react';

import { usesGuestToken, queryClient } from '@/core/api/query';
import { getRefusal } from '@/core/api/requestFailure';
import { requireList } from '@/core/api/requests';
import { navigationDispatch, routeActions } from '@/core/navigation/navigation';
import { GUEST, GUEST_LOGIN } from '@/core/navigation/routeNames';
import { getSignedInMember } from '@/core/session/watchMember';
import { getStore } from '@/core/state/store';
import { Toast } from '@/ui/overlays/Toast';

import { requestEstimateList, requestGuestEstimateList } from './estimateBoxApi';
import type { EstimateRequestGroup } from './types';
import { useEstimateListParams } from './useEstimateListParams';

const NO_NEXT_PAGE = -1;

type Page = {
  groups: EstimateRequestGroup[];
  nextPage: number;
  /** The member who was signed in when the page was loaded. Null if nobody was. */
  member: ReturnType<typeof getSignedInMember>;
};

export const showEstimateListError = () => Toast.show('에러가 발생했습니다');

/** Opens the guest's login in place of the estimate box. */
function replaceWithGuestLogin(): void {
  const login = routeActions.replace(GUEST, { screen: GUEST_LOGIN, params: { from: 'mypage_estimate' } });
  // React Navigation ignores actions while the screen is still mounting, so wait a moment.
  setTimeout(() => navigationDispatch(login), 0);
}

/** Loads one page of the list. The result also says which member was signed in when the request was sent. */
async function fetchPage(request: typeof requestEstimateList, page: number): Promise<Page> {
  const member = getSignedInMember();
  const { data: body } = await request(page);
  const { data, page_index } = body ?? {};
  return { groups: requireList(data), nextPage: page_index ?? NO_NEXT_PAGE, member };
}

/** Appends a page to the list. If a day continues on the new page, both parts become one group. */
function appendPage(groups: EstimateRequestGroup[], page: EstimateRequestGroup[]): EstimateRequestGroup[] {
  const lastGroup = groups.at(-1);
  const [firstOfPage, ...restOfPage] = page;
  const isSameDay = lastGroup && lastGroup.date === firstOfPage?.date;
  if (!isSameDay) return [...groups, ...page];
  const joinedGroup = { ...firstOfPage, list: [...(lastGroup.list ?? []), ...(firstOfPage.list ?? [])] };
  return [...groups.slice(0, -1), joinedGroup, ...restOfPage];
}

const joinPages = ({ pages }: InfiniteData<Page>) => pages.map(({ groups }) => groups).reduce(appendPage);

/**
 * Loads the requests of the member or the guest page by page. `groups` is undefined until the first page has loaded.
 */
export function useEstimatePages() {
  const { isGuest } = useEstimateListParams();
  const list = infiniteQueryOptions({
    // `useId` is different for each visit. With a fixed key, a guest could see the cached list of an earlier guest.
    queryKey: ['estimateBox', useId()],
    queryFn: ({ pageParam: page }) =>
      fetchPage(isGuest ? requestGuestEstimateList : requestEstimateList, page),
    initialPageParam: 0,
    getNextPageParam: ({ nextPage, member }) => {
      if (nextPage === NO_NEXT_PAGE) return undefined;
      // If a member has signed in meanwhile, the next page of a guest's list would contain the member's requests.
      if (isGuest && member !== getSignedInMember()) return undefined;
      return nextPage;
    },
    retry: false,
    networkMode: 'always',
    // Makes every reload return a new array, even if the list is the same. `useOneClickOffer` needs that, because its
    // effect has to run after each reload.
    structuralSharing: false,
    ...(isGuest && usesGuestToken),
  });
  const query = useInfiniteQuery({ ...list, select: joinPages, enabled: false });

  /** Shows an error message. If the guest's session has ended, opens the guest's login instead. */
  function handleLoadFailure(failure: unknown): void {
    // The app itself has cancelled the request, for example by `cancelLoad`. This is no error.
    if (failure instanceof CancelledError) return;
    const refusal = getRefusal(failure);
    const hasGuestSessionEnded = isGuest && refusal?.data?.error_code === 401;
    if (hasGuestSessionEnded) return replaceWithGuestLogin();
    // `apiClient` has opened the member's login already.
    const hasMemberSessionEnded = !isGuest && refusal?.status === 401;
    if (!hasMemberSessionEnded) showEstimateListError();
  }

  /** Runs `request`, which loads a page, unless a page is already loading. Guests without a session get the login. */
  function startPageLoad(request: () => Promise<unknown>): void {
    const needsGuestLogin = isGuest && !getStore().getState().auth.guestAccessToken;
    if (needsGuestLogin) return replaceWithGuestLogin();
    const isLoading = queryClient.isFetching({ queryKey: list.queryKey }) > 0;
    if (isLoading) {
      if (isGuest) Toast.show('요청 중입니다.');
      return;
    }
    request().catch(handleLoadFailure);
  }

  return {
    groups: query.data,
    isLoading: query.isFetching,
    hasFailed: query.isError,
    hasMore: query.hasNextPage,
    /** Loads the first page again. The old list stays visible until the new page replaces it. */
    reload: () => startPageLoad(() => queryClient.infiniteQuery({ ...list, pages: 1, staleTime: 0 })),
    loadMore: () => startPageLoad(() => query.fetchNextPage({ throwOnError: true })),
    cancelLoad: () => void queryClient.cancelQueries({ queryKey: list.queryKey }),
  };
}
