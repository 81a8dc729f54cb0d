import { onlineManager } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useReducer, useRef, useState } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { navigateGoBack } from '@/core/navigation/navigation';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { loadOrLeaveIfOffline } from '@/integrations/pages/loadOrLeaveIfOffline';
import { usePageSession } from '@/integrations/pages/usePageSession';
import { ErrorScreen } from '@/ui/screens/ErrorScreen';

import { getTabLabel } from './communityTabs';
import { FrontPage } from './FrontPage';
import { createFrontPageRequest, type PageRequest } from './pageRequest';

/** The first screen of the community tab. It shows a hosted page, the front page of the community. */
export default function CommunityWebLanding() {
  'use no memo'; // `isOnline()` can return another value at the next render, so it must not be cached.
  // This hook also renders the component again when the user returns to the tab. The check below then runs again.
  const isFocused = useIsScreenFocused();
  const { request, handlePageMessage } = useFrontPageRequest(isFocused);
  const [, renderAgain] = useReducer((count: number) => count + 1, 0);
  const [loadedNumber, setLoadedNumber] = useState<number>();
  const isPageLoaded = request !== undefined && request.number === loadedNumber;

  // A loaded page stays on the screen when the device goes offline.
  if (!onlineManager.isOnline() && !isPageLoaded)
    return (
      <ErrorScreen type="network" resetError={() => void loadOrLeaveIfOffline(renderAgain, navigateGoBack)} />
    );
  return (
    request && (
      <FrontPage
        key={request.number}
        request={request}
        handlePageMessage={handlePageMessage}
        onLoadChange={(isNowLoaded) => setLoadedNumber(isNowLoaded ? request.number : undefined)}
      />
    )
  );
}

/**
 * The front page looks the same to guests and members, so it doesn't reload when the user signs in. `sendToken` does
 * nothing, because the open page can't receive a new token. The page gets the token when it loads the next time.
 */
const PAGE_SESSION_OPTIONS = { sendToken: () => undefined, isSameForGuests: true };

/**
 * Returns the request that loads the front page. The page loads when the user opens the screen for the first time. A
 * new request reloads the page when the route parameter `tabType` names another tab of the page, when the user has
 * blocked somebody, and when `usePageSession` returns a new session. Each request has its own `number`.
 */
function useFrontPageRequest(isFocused: boolean) {
  const { tabType = 'all', from, isBlock } = useRouteParams<'Community'>();
  const navigation = useScreenNavigation<'Community'>();
  const { session, handlePageMessage } = usePageSession(PAGE_SESSION_OPTIONS);
  const [request, setRequest] = useState<PageRequest & { number: number }>();
  const latestNumber = useRef(0);
  // If a link has opened the search or the notices, this screen is already open below them. It doesn't load the page
  // until the user returns to it.
  const [hasBeenFocused, setHasBeenFocused] = useState(isFocused);
  if (isFocused && !hasBeenFocused) setHasBeenFocused(true);

  /** Creates a new request. This takes a moment, and the result of an earlier call must not replace a newer one. */
  function requestPage(): void {
    latestNumber.current += 1;
    const number = latestNumber.current;
    void createFrontPageRequest(tabType).then((newRequest) => {
      const isLatest = number === latestNumber.current;
      if (isLatest) setRequest({ ...newRequest, number });
    });
  }

  const loadTab = useEffectEvent(() => {
    requestPage();
    logAction('view_community_landing', '커뮤니티 진입', { from });
    logAction('view_community_topic', getTabLabel(tabType), { from });
  });
  useEffect(() => {
    if (hasBeenFocused) loadTab();
  }, [hasBeenFocused, tabType]);

  const reloadAfterBlock = useEffectEvent(() => {
    navigation.setParams({ isBlock: false });
    requestPage();
  });
  useEffect(() => {
    if (isBlock) reloadAfterBlock();
  }, [isBlock]);

  const reloadWithNewSession = useEffectEvent(() => {
    if (request) requestPage();
  });
  useEffect(() => {
    reloadWithNewSession();
  }, [session]);

  return { request, handlePageMessage };
}
