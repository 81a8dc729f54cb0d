import { onlineManager } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useReducer, useRef, useState } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { navigateGoBack } from '@/core/navigation/navigation';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { retryOrLeave } from '@/integrations/pages/retryOrLeave';
import { usePageSession } from '@/integrations/pages/usePageSession';
import { ErrorScreen } from '@/ui/screens/ErrorScreen';

import { getTabLabel } from './communityTabs';
import { FrontPage } from './FrontPage';
import { createPageRequest, type PageRequest } from './pageRequest';

/** The community tab's first screen: the service's front page. */
export default function CommunityWebLanding() {
  'use no memo'; // The online state is read anew at every render.
  // Coming back to the tab renders it, so that a connection which has returned is noticed.
  const { request, hear } = usePageRequest(useIsScreenFocused());
  const [, renderAgain] = useReducer((count: number) => count + 1, 0);
  const [loadedNumber, setLoadedNumber] = useState<number>();
  const isLoaded = request !== undefined && request.number === loadedNumber;

  // A loaded page needs no connection, and keeps its scroll position.
  if (!onlineManager.isOnline() && !isLoaded)
    return <ErrorScreen type="network" resetError={() => void retryOrLeave(renderAgain, navigateGoBack)} />;
  return (
    request && (
      <FrontPage
        key={request.number}
        request={request}
        hear={hear}
        onLoadChange={(isNowLoaded) => setLoadedNumber(isNowLoaded ? request.number : undefined)}
      />
    )
  );
}

/** A login alone does not load the page anew, which has no ear for a new token. */
const WAITING = { sendToken: () => undefined, isSameForGuests: true };

/**
 * The page loads at first, for another tab, and after a block. A change of the session waits for the next load, but not
 * once the page asks a member to sign in.
 */
function usePageRequest(isFocused: boolean) {
  const { tabType = 'all', from, isBlock } = useRouteParams<'Community'>();
  const navigation = useScreenNavigation<'Community'>();
  const { session, hear } = usePageSession(WAITING);
  const [request, setRequest] = useState<PageRequest & { number: number }>();
  const count = useRef(0);
  // A search or the notices may open the tab with this screen below them, which nobody has entered yet.
  const [isEntered, setIsEntered] = useState(isFocused);
  if (isFocused && !isEntered) setIsEntered(true);

  function load(): void {
    const number = (count.current += 1);
    void createPageRequest(tabType).then((made) => {
      if (number === count.current) setRequest({ ...made, number });
    });
  }

  const openTab = useEffectEvent(() => {
    load();
    logAction('view_community_landing', '커뮤니티 진입', { from });
    logAction('view_community_topic', getTabLabel(tabType), { from });
  });
  useEffect(() => {
    if (isEntered) openTab();
  }, [isEntered, tabType]);

  const reloadAfterBlock = useEffectEvent(() => {
    navigation.setParams({ isBlock: false });
    load();
  });
  useEffect(() => {
    if (isBlock) reloadAfterBlock();
  }, [isBlock]);

  const reloadForMember = useEffectEvent(() => request && load());
  useEffect(() => {
    reloadForMember();
  }, [session]);

  return { request, hear };
}
