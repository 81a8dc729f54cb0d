import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { COMMUNITY } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { INJECT_JS, NAVIGATION_STATE_SCRIPT, NO_ZOOM_IN_SCRIPT } from '@/core/web/pageScripts';
import { AppInstallPopup } from '@/integrations/pages/AppInstallPopup';
import { HostedPageLayout } from '@/integrations/pages/HostedPageLayout';
import { MembersOnlyPopup } from '@/integrations/pages/MembersOnlyPopup';
import { runTargetHandler } from '@/integrations/pages/pageMessages';
import { useLeavePage } from '@/integrations/pages/useLeavePage';
import { usePageBack } from '@/integrations/pages/usePageBack';
import type { usePageSession } from '@/integrations/pages/usePageSession';
import { device } from '@/platform/device';
import type { HostedPageHandle, PageState } from '@/platform/hostedPage';
import { useSendPostChangesToPage } from '@/posts/useSendPostChangesToPage';
import { CenterModal } from '@/ui/modals/CenterModal';
import { useLoadingOverlay } from '@/ui/overlays/screenLoading';
import { useScrollDirection } from '@/ui/scroll/scrollHooks';

import { CommunityPageBridge, type FrontPageScreen } from './communityTargets';
import { FrontPageButton } from './FrontPageButton';
import type { PageRequest } from './pageRequest';

const MAX_LOADING_TIME = 10_000;

type Props = {
  request: PageRequest;
  hear: ReturnType<typeof usePageSession>['hear'];
  /** Called with true when the page has loaded, and with false when a load has failed. */
  onLoadChange: (isLoaded: boolean) => void;
};

/** One load of the front page, with what the app lays over it. */
export function FrontPage({ request, hear, onLoadChange }: Props) {
  const leavePage = useLeavePage();
  const page = useRef<HostedPageHandle>(null);
  const hasFailed = useRef(false);
  const { direction, onScroll } = useScrollDirection();
  const [pageState, setPageState] = useState<PageState>();
  const [tabLabel, setTabLabel] = useState('전체글');
  const [isFrozen, setFrozen] = useState(false);
  const [isBusy, setBusy] = useState(false);
  // A popup is open while it has an event title, be it empty.
  const [installTitle, showInstallPopup] = useState<string>();
  const [loginTitle, showLoginPopup] = useState<string>();
  const closeInstallPopup = () => showInstallPopup(undefined);
  const closeLoginPopup = () => showLoginPopup(undefined);

  useLoadingOverlay(isBusy);
  // The page may forget to say that it is done.
  useEffect(() => {
    if (!isBusy) return;
    const timer = setTimeout(() => setBusy(false), MAX_LOADING_TIME);
    return () => clearTimeout(timer);
  }, [isBusy]);

  useSendPostChangesToPage(page, request.url);

  usePageBack(page, pageState?.canGoBack, pageState);

  const screen: FrontPageScreen = {
    setTabLabel,
    setFrozen,
    setBusy,
    showInstallPopup,
    showLoginPopup,
    leave: () => leavePage('community'),
  };

  return (
    <View style={styles.screen}>
      <HostedPageLayout
        ref={page}
        url={request.url}
        headers={request.headers}
        title="커뮤니티"
        applicationNameForUserAgent={`App/${device.appVersion}`}
        // The history script runs here too: on iOS a load starts while the former page is still there.
        injectedJavaScriptBeforeContentLoaded={INJECT_JS + NAVIGATION_STATE_SCRIPT}
        injectedJavaScript={NO_ZOOM_IN_SCRIPT}
        sharedCookiesEnabled
        nestedScrollEnabled
        showsHorizontalScrollIndicator={false}
        onLoadStart={() => {
          hasFailed.current = false;
          page.current?.runScript(NAVIGATION_STATE_SCRIPT);
        }}
        onLoadEnd={() => {
          setBusy(false);
          // Phones report the end of a failed load, too, right after its failure.
          if (!hasFailed.current) onLoadChange(true);
        }}
        onError={() => {
          hasFailed.current = true;
          onLoadChange(false);
        }}
        onScroll={onScroll}
        onNavigationStateChange={setPageState}
        onMessage={(event) => void hear(event, () => runTargetHandler(CommunityPageBridge, event, screen))}
      >
        <FrontPageButton
          isFrozen={isFrozen}
          tabLabel={tabLabel}
          direction={direction}
          onPressScrollTop={() => page.current?.scrollToTop()}
        />
      </HostedPageLayout>
      <CenterModal isShow={installTitle !== undefined} handleClose={closeInstallPopup}>
        <AppInstallPopup eventTitle={installTitle} location="community" handleLeftPress={closeInstallPopup} />
      </CenterModal>
      <CenterModal isShow={loginTitle !== undefined} handleClose={closeLoginPopup}>
        <MembersOnlyPopup eventTitle={loginTitle} routeName={COMMUNITY} handleLeftPress={closeLoginPopup} />
      </CenterModal>
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.white } });
