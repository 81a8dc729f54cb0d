import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { isWeb } from '@/core/config/platformFlags';
import { useLeaveGuard } from '@/core/navigation/leaveGuard';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { NO_ZOOM_IN_SCRIPT } from '@/core/web/pageScripts';
import { runTargetHandler } from '@/integrations/pages/pageMessages';
import { SessionPage } from '@/integrations/pages/SessionPage';
import { usePageBack } from '@/integrations/pages/usePageBack';
import { usePageSession } from '@/integrations/pages/usePageSession';
import type { HostedPageHandle } from '@/platform/hostedPage';
import { useGoBack } from '@/ui/headers/useGoBack';

import { getConsultingPageUrl } from './consultingAddress';
import { ConsultingBridge } from './consultingTargets';

/**
 * The consultation form. It is a page of the website that begins as a sheet over the previous screen, so this screen is
 * transparent at first.
 */
export default function ConsultingWebScreen() {
  const params = useRouteParams<'Consulting'>();
  const { from = '' } = params;
  const { session, handlePageMessage } = usePageSession();
  const estimateCalculator = useAppSelector((state) => state.estimateCalculator);
  const address = getConsultingPageUrl(params, { auth: session, estimateCalculator });
  const [isFullWindow, setIsFullWindow] = useState(false);
  // In a browser, every page of the service sends a message when it starts. A page that loads without a message is an
  // error page of the web server. It has no background, so the screen gets one.
  const hasPageReported = useRef(false);
  const [isErrorPage, setIsErrorPage] = useState(false);
  const page = useRef<HostedPageHandle>(null);
  const [canGoBack, setCanGoBack] = useState(false);
  usePageBack(page, canGoBack);
  // On phones, the form stays open when a push notification or a link opens another screen. In browsers the form closes
  // then. Otherwise a button in the top bar could open a second form above the first one.
  useLeaveGuard({
    hasUnsavedInput: () => !isWeb && isFullWindow,
    ask: () => false, // The user can leave the form without a question.
  });
  const screen = { from, goBack: useGoBack(), hidePreviousScreen: () => setIsFullWindow(true) };

  const reportView = useEffectEvent(() => sendLogEvent({ braze: 'view_consulting' }, { braze: { from } }));
  useEffect(() => reportView(), []);

  return (
    <View testID="consulting-card" style={[styles.card, (isFullWindow || isErrorPage) && styles.opaque]}>
      <SessionPage
        ref={page}
        hasOwnHeader
        url={address}
        title="구매 상담"
        style={styles.page}
        injectedJavaScript={NO_ZOOM_IN_SCRIPT}
        onLoadStart={() => {
          // In a browser, this runs when the page reports its address.
          hasPageReported.current = true;
        }}
        onLoadEnd={() => setIsErrorPage(!hasPageReported.current)}
        onNavigationStateChange={(state) => setCanGoBack(state.canGoBack)}
        onMessage={(event) => {
          hasPageReported.current = true;
          setIsErrorPage(false);
          void handlePageMessage(event, () =>
            runTargetHandler(ConsultingBridge, event, screen, { allowsLocalhost: true }),
          );
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { flex: 1 },
  opaque: { backgroundColor: Colors.base.white },
  page: { backgroundColor: Colors.base.transparent },
});
