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
import { openScreenAbove, screenPathOf } from '@/integrations/links/openLink';
import { device } from '@/platform/device';
import type { HostedPageHandle, PageMessageEvent, PageState } from '@/platform/hostedPage';
import { useGoBack } from '@/ui/headers/useGoBack';
import { LayoutContext } from '@/ui/layout/LayoutContext';
import { CenterModal } from '@/ui/modals/CenterModal';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';
import { ErrorScreen } from '@/ui/screens/ErrorScreen';

import { AppInstallPopup } from './AppInstallPopup';
import { HostedPageLayout } from './HostedPageLayout';
import { MembersOnlyPopup } from './MembersOnlyPopup';
import { openOutside } from './openOutside';
import { runTargetHandler, stringOrEmpty, type WebSessionMessage } from './pageMessages';
import { retryOrLeave } from './retryOrLeave';
import { useLeavePage } from './useLeavePage';
import { usePageSession } from './usePageSession';
import { useStepBack } from './useStepBack';
import { readWebVisit, withToken } from './webAddressRules';
import { WebHeader } from './WebHeader';
import { WebLoading } from './WebLoading';
import { WEB_TARGETS, type WebPageScreen } from './webTargets';

const QUICK_LEASE_PAGES = ['directEstimate', 'instantRelease'].map((page) => `/ads/hyundai-capital/${page}`);

const isQuickLeasePage = (url: string) =>
  QUICK_LEASE_PAGES.some((path) => url.split('?')[0] === getHost() + path);

/** Any page of the service, opened by a feature, a banner, a link or another page. */
export default function WebScreen() {
  const params = useRouteParams<'Web'>();
  // Another address is another visit, with a header, a title and a history of its own.
  return <WebVisitScreen key={stringOrEmpty(params.url)} params={params} />;
}

function WebVisitScreen({ params }: { params: WebRouteParams }) {
  const { from = '', name, eventKey } = params;
  const givenTitle = stringOrEmpty(params.title);
  const accessToken = useAppSelector((state) => state.auth.accessToken);
  const { changeTheme } = use(LayoutContext);
  const navigation = useNavigation();
  const leave = useGoBack();
  const leaveAs = useLeavePage();
  const stepBack = useStepBack();
  // Only the first load needs the network: a page that is open stays, with what was typed into it.
  const [isOffline, setOffline] = useState(() => !onlineManager.isOnline());

  const page = useRef<HostedPageHandle>(null);
  const [pageState, setPageState] = useState<PageState>({ url: '', canGoBack: false });

  const [openedWith] = useState(params);
  const { session, hear } = usePageSession({
    sendToken: () => void postSession(pageState.url),
    isSameForGuests: true,
  });
  const visit = readWebVisit(openedWith, session.accessToken);
  const [firstToken] = useState(session.accessToken);
  const headers = sessionHeaders(visit.address, session.accessToken);
  const [isHeaderHidden, hideHeader] = useState(visit.isHeaderHidden);
  const [bounces, setBounces] = useState(true);
  const [title, setTitle] = useState('');
  const [popup, setPopup] = useState<'membersOnly' | 'appInstall' | null>(null);

  // An address of the app's own mobile web is no page, but a screen.
  const screenPath = visit.address ? screenPathOf(visit.address) : undefined;
  const startVisit = useEffectEvent(() => {
    for (const [names, options] of visit.events) sendLogEvent(names, options);
    if (visit.outsideAddress) openOutside(visit.outsideAddress);
    else if (!screenPath) return;
    leave();
    if (screenPath) openScreenAbove(screenPath);
  });
  useEffect(() => startVisit(), []);

  useEffect(() => () => changeTheme('light'), [changeTheme]);

  const isCustomerCenter = visit.pageName === 'customer-service';
  useEffect(() => {
    if (!isCustomerCenter) return undefined;
    // My page shows whether there are answers that nobody has seen.
    return () => void queryClient.invalidateQueries({ queryKey: [BUY_REQUEST_CHAT_NOTI_INFO] });
  }, [isCustomerCenter]);

  useEffect(() => {
    if (isHeaderHidden) navigation.setOptions({ headerShown: false });
  }, [isHeaderHidden, navigation]);

  /** True when the page took the step. */
  function goBackInPage(): boolean {
    if (isQuickLeasePage(pageState.url)) setTitle('빠른 렌트/리스');
    if (!page.current || !pageState.canGoBack) return false;
    page.current.goBack();
    return true;
  }

  useHardwareBack(goBackInPage, pageState);

  async function postSession(url: string): Promise<void> {
    const orvikDeviceId = await storage.getItem(SHARED_KEYS.deviceId);
    // The device's id is as private as the token: whoever knows it can sign the device out.
    const session: WebSessionMessage = isServicePage(url)
      ? { token: accessToken, orvikDeviceId }
      : { token: null, orvikDeviceId: null };
    page.current?.post(JSON.stringify(session), url);
    LoadingOverlay.close();
  }

  const late = useRef<(() => void)[]>([]);
  useOnFocusOrForeground(() => late.current.splice(0).forEach((tell) => tell()));

  const screenAt = ({ url, canGoBack, isCovered, origin = url }: PageMessageEvent): WebPageScreen => ({
    from,
    pageName: visit.pageName,
    title: givenTitle,
    goBack: stepBack,
    leave: () => leaveAs(visit.pageName),
    post: (message) => page.current?.post(JSON.stringify(message), origin),
    updateNavigationState: () => setPageState({ url, canGoBack }),
    hideHeader,
    setBounces,
    setTitle,
    changeTheme,
    showPopup: setPopup,
    tellInFront: (notice) => (isCovered ? void late.current.push(notice) : notice()),
  });

  if (isOffline) {
    return (
      <ErrorScreen type="network" resetError={() => void retryOrLeave(() => setOffline(false), leave)} />
    );
  }
  if (visit.outsideAddress || screenPath) return null;

  const closePopup = () => setPopup(null);
  const shownTitle = title || decodeUriText(givenTitle);
  const headerOf = (name: string) => (
    <WebHeader title={name} browserNavState={pageState} handleBrowserBack={goBackInPage} />
  );
  // An iPhone has no other way back from a link without an address.
  if (visit.address === null) return <View style={styles.screen}>{headerOf('')}</View>;

  return (
    <View style={styles.screen}>
      <HostedPageLayout
        // Another session is another first request.
        key={headers?.Cookie}
        ref={page}
        header={!isHeaderHidden && headerOf(shownTitle)}
        hasOwnHeader={isHeaderHidden}
        url={
          session.accessToken === firstToken ? visit.address : withToken(visit.address, session.accessToken)
        }
        title={shownTitle || '카브린'}
        headers={headers}
        applicationNameForUserAgent={`App/${device.appVersion}`}
        // The history script runs here too: on iOS a load starts while the former page is still there.
        injectedJavaScriptBeforeContentLoaded={INJECT_JS + NAVIGATION_STATE_SCRIPT}
        injectedJavaScript={NO_ZOOM_IN_SCRIPT}
        sharedCookiesEnabled
        allowsInlineMediaPlayback
        allowsBackForwardNavigationGestures
        bounces={bounces}
        renderLoading={() => <WebLoading />}
        onLoadStart={(url) => {
          page.current?.runScript(NAVIGATION_STATE_SCRIPT);
          void postSession(url);
        }}
        onLoadEnd={(url) => void postSession(url)}
        onNavigationStateChange={setPageState}
        onMessage={(event) => void hear(event, () => runTargetHandler(WEB_TARGETS, event, screenAt(event)))}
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

/** The session in the page's first request. */
const sessionHeaders = (address: string | null, accessToken: string | null) =>
  address && isServicePage(address)
    ? { Cookie: `token=${accessToken};`, 'x-user-token-header': String(accessToken) }
    : undefined;

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
});
