import { useRef, useState } from 'react';

import { failureAsValue, getRefusal } from '@/core/api/requestFailure';
import { navigationDispatch, routeActions } from '@/core/navigation/navigation';
import { GUEST, GUEST_LOGIN } from '@/core/navigation/routeNames';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore } from '@/core/state/store';
import { Toast } from '@/ui/overlays/Toast';

import { requestEstimateList, requestGuestEstimateList } from './estimateBoxApi';
import type { EstimateRequestGroup } from './types';
import { useEstimateListParams } from './useEstimateListParams';

const NO_MORE = -1;

export const showBoxError = () => Toast.show('에러가 발생했습니다');

/** Deferred: the navigators lose a move that is made while they are still mounting the box. */
function replaceByGuestLogin(): void {
  const login = routeActions.replace(GUEST, { screen: GUEST_LOGIN, params: { from: 'mypage_estimate' } });
  setTimeout(() => navigationDispatch(login), 0);
}

/** A day that reaches over the end of a page stays one group. */
function appendPage(groups: EstimateRequestGroup[], page: EstimateRequestGroup[]): EstimateRequestGroup[] {
  const last = groups.at(-1);
  const [first, ...rest] = page;
  if (!last || last.date !== first?.date) return [...groups, ...page];
  return [...groups.slice(0, -1), { ...first, list: [...(last.list ?? []), ...(first.list ?? [])] }, ...rest];
}

/** The requests of the member or the guest, one page at a time. `groups` is absent until the first reply. */
export function useEstimatePages() {
  const { isGuest, tokenFromWebview } = useEstimateListParams();
  const [groups, setGroups] = useState<EstimateRequestGroup[]>();
  const [nextPage, setNextPage] = useState(0);
  const [isLoading, setLoading] = useState(false);
  const [hasFailed, setFailed] = useState(false);
  const isUnderWay = useRef(false);

  // The consultation page can sign the member out while the box lies open beneath it.
  const isLoggedIn = useIsLoggedIn();
  if (groups && !isGuest && !isLoggedIn) setGroups(undefined);

  function tellFailure(failure: unknown): void {
    const refusal = getRefusal(failure);
    if (isGuest && refusal?.data?.error_code === 401) replaceByGuestLogin();
    // The client has answered a member's 401 already.
    else if (isGuest || refusal?.status !== 401) showBoxError();
  }

  async function loadPage(page: number): Promise<void> {
    if (isGuest && !tokenFromWebview && !getStore().getState().auth.guestAccessToken)
      return replaceByGuestLogin();
    if (isUnderWay.current) return isGuest ? Toast.show('요청 중입니다.') : undefined;

    isUnderWay.current = true;
    setLoading(true);
    const reply = await failureAsValue(
      isGuest ? requestGuestEstimateList(page, tokenFromWebview) : requestEstimateList(page),
    );
    isUnderWay.current = false;
    setLoading(false);

    const { data, page_index = NO_MORE } = reply.data ?? {};
    setFailed(!Array.isArray(data));
    if (!Array.isArray(data)) return tellFailure(reply);
    setGroups((shown = []) => (page === 0 ? data : appendPage(shown, data)));
    setNextPage(page_index);
  }

  return {
    groups,
    isLoading,
    hasFailed,
    hasMore: nextPage !== NO_MORE,
    reload: () => void loadPage(0),
    loadMore: () => void loadPage(nextPage),
  };
}
