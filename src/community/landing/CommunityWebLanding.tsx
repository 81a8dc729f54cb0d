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
  // When the user returns to the tab, this hook renders the component again, which also calls `isOnline()` again.
  const isFocused = useIsScreenFocused();
  const { request, handlePageMessage } = useFrontPageRequest(isFocused);
  const [, renderAgain] = useReducer((count: number) => count + 1, 0);
  const [loadedRequestNumber, setLoadedRequestNumber] = useState<number>();
  const isPageLoaded = request !== undefined && request.number === loadedRequestNumber;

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
        onLoadChange={(isNowLoaded) => setLoadedRequestNumber(isNowLoaded ? request.number : undefined)}
      />
    )
  );
}

const PAGE_SESSION_OPTIONS = {
  // The open page can't receive a new token. It gets the token when it loads the next time.
  sendToken: () => undefined,
  // The page doesn't reload when a guest signs in.
  isSameForGuests: true,
};

/** Returns the address and the headers with which the front page loads. The page reloads when `number` changes. */
function useFrontPageRequest(isFocused: boolean) {
  const { tabType = 'all', from, isBlock } = useRouteParams<'Community'>();
  const navigation = useScreenNavigation<'Community'>();
  const { session, handlePageMessage } = usePageSession(PAGE_SESSION_OPTIONS);
  const [request, setRequest] = useState<PageRequest & { number: number }>();
  const latestNumber = useRef(0);
  // If a link has opened the search above this screen, the page loads only when the user goes back to this screen.
  const [hasBeenFocused, setHasBeenFocused] = useState(isFocused);
  if (isFocused && !hasBeenFocused) setHasBeenFocused(true);

  /** Loads or reloads the page, by creating a request with a new `number`. */
  function loadPage(): void {
    latestNumber.current += 1;
    const number = latestNumber.current;
    void createFrontPageRequest(tabType).then((newRequest) => {
      // `loadPage` may have been called again meanwhile, for example for another tab.
      const isLatest = number === latestNumber.current;
      if (isLatest) setRequest({ ...newRequest, number });
    });
  }

  // Runs for the first tab, and when a link or another screen opens another tab of the front page.
  const loadTab = useEffectEvent(() => {
    loadPage();
    logAction('view_community_landing', '커뮤니티 진입', { from });
    logAction('view_community_topic', getTabLabel(tabType), { from });
  });
  useEffect(() => {
    if (hasBeenFocused) loadTab();
  }, [hasBeenFocused, tabType]);

  // The user has blocked a member, whose posts must disappear from the page.
  const reloadAfterBlock = useEffectEvent(() => {
    navigation.setParams({ isBlock: false });
    loadPage();
  });
  useEffect(() => {
    if (isBlock) reloadAfterBlock();
  }, [isBlock]);

  const reloadWithNewSession = useEffectEvent(() => {
    if (request) loadPage(); // Without a request, the page has not begun to load.
  });
  useEffect(() => {
    reloadWithNewSession();
  }, [session]);

  return { request, handlePageMessage };
}
