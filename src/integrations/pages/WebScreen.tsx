import { useNavigation } from '@react-navigation/native';
import { onlineManager } from '@tanstack/react-query';
import { use, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { BUY_REQUEST_CHAT_NOTI_INFO } from '@/core/api/apiPaths';
import { queryClient } from '@/core/api/query';
import { getHost } from '@/core/config/environment';
import type { WebRouteParams } from '@/core/navigation/routeParams';
import { useHardwareBack } from '@/core/navigation/useHardwareBack';
import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { INJECT_JS, NAVIGATION_STATE_SCRIPT, NO_ZOOM_IN_SCRIPT } from '@/core/web/pageScripts';
import { decodeUriText, isServicePage } from '@/core/web/webAddress';
import { openScreenAbove, getScreenPath } from '@/integrations/links/openLink';
import { device } from '@/platform/device';
import type { HostedPageHandle, PageMessageEvent, PageState } from '@/platform/hostedPage';
import { useGoBack } from '@/ui/headers/useGoBack';
import { LayoutContext } from '@/ui/layout/LayoutContext';
import { CenterModal } from '@/ui/modals/CenterModal';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';
import { ErrorScreen } from '@/ui/screens/ErrorScreen';

import { AppInstallPopup } from './AppInstallPopup';
import { HostedPageLayout } from './HostedPageLayout';
import { loadOrLeaveIfOffline } from './loadOrLeaveIfOffline';
import { MembersOnlyPopup } from './MembersOnlyPopup';
import { openExternalLink } from './openOutside';
import { runTargetHandler, stringOrEmpty, type WebSessionMessage } from './pageMessages';
import { useGoBackIfPossible } from './useGoBackIfPossible';
import { useGoBackOrHome } from './useGoBackOrHome';
import { usePageSession } from './usePageSession';
import { addTokenToAddress, planWebVisit } from './webAddressRules';
import { WebHeader } from './WebHeader';
import { WebLoading } from './WebLoading';
import { WEB_TARGETS, type WebPageScreen } from './webTargets';

const QUICK_LEASE_PAGES = ['directEstimate', 'instantRelease'].map((page) => `/ads/hyundai-capital/${page}`);

const isQuickLeasePage = (url: string) =>
  QUICK_LEASE_PAGES.some((path) => url.split('?')[0] === getHost() + path);

/** Shows the hosted page at the route's `url`. Features, banners, links and other hosted pages open this screen. */
export default function WebScreen() {
  const params = useRouteParams<'Web'>();
  // The key resets the header, the title and the page's history when the screen gets another address.
  return <WebVisitScreen key={stringOrEmpty(params.url)} params={params} />;
}

function WebVisitScreen({ params }: { params: WebRouteParams }) {
  const { from = '', name, eventKey } = params;
  const routeTitle = stringOrEmpty(params.title);
  const accessToken = useAppSelector((state) => state.auth.accessToken);
  const { changeTheme } = use(LayoutContext);
  const navigation = useNavigation();
  const closeScreen = useGoBack();
  const leavePage = useGoBackOrHome();
  const goBackIfPossible = useGoBackIfPossible();
  // Only checked when the screen opens. If the device goes offline later, the page and the user's input in it stay.
  const [isOffline, setOffline] = useState(() => !onlineManager.isOnline());

  const page = useRef<HostedPageHandle>(null);
  const [pageState, setPageState] = useState<PageState>({ url: '', canGoBack: false });

  const [initialParams] = useState(params);
  const { session, handlePageMessage } = usePageSession({
    sendToken: () => void sendSessionToPage(pageState.url),
    isSameForGuests: true,
  });
  const visit = planWebVisit(initialParams, session.accessToken);
  const [initialToken] = useState(session.accessToken);
  const headers = getSessionHeaders(visit.address, session.accessToken);
  const [isHeaderHidden, setHeaderHidden] = useState(visit.isHeaderHidden);
  const [bounces, setBounces] = useState(true);
  const [title, setTitle] = useState('');
  const [popup, setPopup] = useState<'membersOnly' | 'appInstall' | null>(null);

  // Some addresses lead to another screen of this app, or to another app. Then this screen closes, and the other
  // screen or app opens.
  const screenPath = visit.address ? getScreenPath(visit.address) : undefined;
  const hasNoPage = Boolean(visit.outsideAddress || screenPath);
  const startVisit = useEffectEvent(() => {
    for (const [names, options] of visit.events) sendLogEvent(names, options);
    if (visit.outsideAddress) openExternalLink(visit.outsideAddress);
    if (hasNoPage) closeScreen();
    if (screenPath) openScreenAbove(screenPath);
  });
  useEffect(() => startVisit(), []);

  useEffect(() => () => changeTheme('light'), [changeTheme]);

  const isCustomerCenter = visit.pageName === 'customer-service';
  useEffect(() => {
    if (!isCustomerCenter) return undefined;
    // The tab "My page" shows if there are unread answers from the customer service. The user may have read them here.
    return () => void queryClient.invalidateQueries({ queryKey: [BUY_REQUEST_CHAT_NOTI_INFO] });
  }, [isCustomerCenter]);

  useEffect(() => {
    if (isHeaderHidden) navigation.setOptions({ headerShown: false });
  }, [isHeaderHidden, navigation]);

  /** Goes one step back in the page's history. Returns false if the page is at its first step. */
  function goBackInPage(): boolean {
    // After going back from one of these pages, the header shows this title.
    if (isQuickLeasePage(pageState.url)) setTitle('빠른 렌트/리스');
    if (!page.current || !pageState.canGoBack) return false;
    page.current.goBack();
    return true;
  }

  useHardwareBack(goBackInPage, pageState);

  /** Sends the member's token and the device's ID to the page at `url`, in a message. */
  async function sendSessionToPage(url: string): Promise<void> {
    const orvikDeviceId = await storage.getItem(SHARED_KEYS.deviceId);
    // Pages of other websites must get neither the token nor the ID. With the ID, they could sign the device out.
    const session: WebSessionMessage = isServicePage(url)
      ? { token: accessToken, orvikDeviceId }
      : { token: null, orvikDeviceId: null };
    page.current?.post(JSON.stringify(session), url);
    LoadingOverlay.close();
  }

  /** The popups that wait until the user has returned to this screen. */
  const pendingPopups = useRef<(() => void)[]>([]);
  useOnFocusOrForeground(() => pendingPopups.current.splice(0).forEach((showPopup) => showPopup()));

  /** Called for each message of the page. Returns what the message's handler in `WEB_TARGETS` can read and change. */
  const createScreenControls = ({
    url,
    canGoBack,
    isCovered,
    origin = url, // Missing on phones, where `url` is the address of the sender.
  }: PageMessageEvent): WebPageScreen => ({
    from,
    pageName: visit.pageName,
    title: routeTitle,
    goBack: goBackIfPossible,
    leave: () => leavePage(visit.pageName),
    post: (message) => page.current?.post(JSON.stringify(message), origin),
    updateNavigationState: () => setPageState({ url, canGoBack }),
    setHeaderHidden,
    setBounces,
    setTitle,
    changeTheme,
    showPopup: setPopup,
    runWhenFocused: (showPopup) => {
      if (isCovered) pendingPopups.current.push(showPopup);
      else showPopup();
    },
  });

  if (isOffline) {
    return (
      <ErrorScreen
        type="network"
        resetError={() => void loadOrLeaveIfOffline(() => setOffline(false), closeScreen)}
      />
    );
  }
  if (hasNoPage) return null;

  const closePopup = () => setPopup(null);
  const shownTitle = title || decodeUriText(routeTitle);
  const renderHeader = (headerTitle: string) => (
    <WebHeader title={headerTitle} browserNavState={pageState} handleBrowserBack={goBackInPage} />
  );
  // Without a valid address there is no page to show. Still show the header, because iPhones have no other back button.
  if (visit.address === null) return <View style={styles.screen}>{renderHeader('')}</View>;

  // Some pages read the member's token only from their address. So add the token if the user has signed in since the
  // screen was opened.
  const isInitialSession = session.accessToken === initialToken;
  const url = isInitialSession ? visit.address : addTokenToAddress(visit.address, session.accessToken);

  return (
    <View style={styles.screen}>
      <HostedPageLayout
        // The headers are only sent with the first request. So when the session changes, the key loads the page again.
        key={headers?.Cookie}
        ref={page}
        header={!isHeaderHidden && renderHeader(shownTitle)}
        hasOwnHeader={isHeaderHidden}
        url={url}
        title={shownTitle || '카브린'}
        headers={headers}
        applicationNameForUserAgent={`App/${device.appVersion}`}
        // `onLoadStart` also runs the navigation script. But on iOS, the previous page is still open at that time, and
        // gets the script instead of the new page.
        injectedJavaScriptBeforeContentLoaded={INJECT_JS + NAVIGATION_STATE_SCRIPT}
        injectedJavaScript={NO_ZOOM_IN_SCRIPT}
        sharedCookiesEnabled
        allowsInlineMediaPlayback
        allowsBackForwardNavigationGestures
        bounces={bounces}
        renderLoading={() => <WebLoading />}
        onLoadStart={(loadedUrl) => {
          page.current?.runScript(NAVIGATION_STATE_SCRIPT);
          void sendSessionToPage(loadedUrl);
        }}
        onLoadEnd={(loadedUrl) => void sendSessionToPage(loadedUrl)}
        onNavigationStateChange={setPageState}
        onMessage={(event) =>
          void handlePageMessage(event, () =>
            runTargetHandler(WEB_TARGETS, event, createScreenControls(event)),
          )
        }
      />
      <CenterModal isShow={popup === 'membersOnly'} handleClose={closePopup}>
        <MembersOnlyPopup handleLeftPress={closePopup} routeName={eventKey} eventTitle={name} />
      </CenterModal>
      <CenterModal isShow={popup === 'appInstall'} handleClose={closePopup}>
        <AppInstallPopup handleLeftPress={closePopup} location="benefitBanner" eventTitle={name} />
      </CenterModal>
    </View>
  );
}

/** Headers that identify the member in the page's first request. Other websites don't get them. */
const getSessionHeaders = (address: string | null, accessToken: string | null) =>
  address && isServicePage(address)
    ? { Cookie: `token=${accessToken};`, 'x-user-token-header': String(accessToken) }
    : undefined;

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
});
