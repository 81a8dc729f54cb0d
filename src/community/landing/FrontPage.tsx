import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { COMMUNITY } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { INJECT_JS, NAVIGATION_STATE_SCRIPT, NO_ZOOM_IN_SCRIPT } from '@/core/web/pageScripts';
import { AppInstallPopup } from '@/integrations/pages/AppInstallPopup';
import { HostedPageLayout } from '@/integrations/pages/HostedPageLayout';
import { MembersOnlyPopup } from '@/integrations/pages/MembersOnlyPopup';
import { runTargetHandler } from '@/integrations/pages/pageMessages';
import { useGoBackOrHome } from '@/integrations/pages/useGoBackOrHome';
import { usePageBack } from '@/integrations/pages/usePageBack';
import type { usePageSession } from '@/integrations/pages/usePageSession';
import { device } from '@/platform/device';
import type { HostedPageHandle, PageState } from '@/platform/hostedPage';
import { useSendPostChangesToPage } from '@/posts/useSendPostChangesToPage';
import { CenterModal } from '@/ui/modals/CenterModal';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { useScrollDirection } from '@/ui/scroll/scrollHooks';

import { CommunityPageBridge, type FrontPageScreen } from './communityTargets';
import { FrontPageWriteButton } from './FrontPageWriteButton';
import type { PageRequest } from './pageRequest';

/** Milliseconds after which the loading overlay disappears in any case. */
const MAX_LOADING_TIME = 10_000;

type Props = {
  request: PageRequest;
  handlePageMessage: ReturnType<typeof usePageSession>['handlePageMessage'];
  /** Called with true when the page has loaded, and with false when it could not be loaded. */
  onLoadChange: (isLoaded: boolean) => void;
};

/** The hosted front page, and what the app shows above it: the write button, popups and the loading overlay. */
export function FrontPage({ request, handlePageMessage, onLoadChange }: Props) {
  const leavePage = useGoBackOrHome();
  const page = useRef<HostedPageHandle>(null);
  const hasFailed = useRef(false);
  const { direction, onScroll } = useScrollDirection();
  const [pageState, setPageState] = useState<PageState>();
  const [tabLabel, setTabLabel] = useState('전체글');
  const [isButtonHidden, setButtonHidden] = useState(false);
  const [isLoading, setLoading] = useState(false);
  // Undefined while the popup is closed. For an open popup, the title for its analytics events, which may be empty.
  const [installTitle, showInstallPopup] = useState<string>();
  const [loginTitle, showLoginPopup] = useState<string>();
  const closeInstallPopup = () => showInstallPopup(undefined);
  const closeLoginPopup = () => showLoginPopup(undefined);

  useLoadingOverlay(isLoading);
  // The page should send a message when it has finished loading. If it doesn't, the overlay must still disappear.
  useEffect(() => {
    if (!isLoading) return;
    const timer = setTimeout(() => setLoading(false), MAX_LOADING_TIME);
    return () => clearTimeout(timer);
  }, [isLoading]);

  useSendPostChangesToPage(page, request.url);

  usePageBack(page, pageState?.canGoBack, pageState);

  const screen: FrontPageScreen = {
    setTabLabel,
    setButtonHidden,
    setLoading,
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
        // `onLoadStart` also runs `NAVIGATION_STATE_SCRIPT`. But on iOS, the previous page is still open at that time.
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
          setLoading(false);
          // Phones also call `onLoadEnd` after a failed load, right after `onError`.
          if (!hasFailed.current) onLoadChange(true);
        }}
        onError={() => {
          hasFailed.current = true;
          onLoadChange(false);
        }}
        onScroll={onScroll}
        onNavigationStateChange={setPageState}
        onMessage={(event) =>
          void handlePageMessage(event, () => runTargetHandler(CommunityPageBridge, event, screen))
        }
      >
        <FrontPageWriteButton
          isHidden={isButtonHidden}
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
