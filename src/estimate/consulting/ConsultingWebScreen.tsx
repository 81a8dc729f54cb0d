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

import { getConsultingAddress } from './consultingAddress';
import { ConsultingBridge } from './consultingTargets';

/** The site's consultation form. It is see-through, so that the page can begin as a sheet over the screen behind. */
export default function ConsultingWebScreen() {
  const params = useRouteParams<'Consulting'>();
  const { from = '' } = params;
  const { session, handlePageMessage: hear } = usePageSession();
  const estimateCalculator = useAppSelector((state) => state.estimateCalculator);
  const address = getConsultingAddress(params, { auth: session, estimateCalculator });
  const [isFullWindow, setFullWindow] = useState(false);
  // The service's own page has named itself before it ends loading. What its host says in its place has no ground.
  const hasBegun = useRef(false);
  const [isSilent, setSilent] = useState(false);
  const page = useRef<HostedPageHandle>(null);
  const [canGoBack, setCanGoBack] = useState(false);
  usePageBack(page, canGoBack);
  // A push or a link opens above the form, and goes back to no screen beneath it. In a browser none arrives, and the top
  // bar would begin the form anew.
  useLeaveGuard({ hasUnsavedInput: () => !isWeb && isFullWindow, ask: () => false });
  const screen = { from, leave: useGoBack(), fillWindow: () => setFullWindow(true) };

  const reportView = useEffectEvent(() => sendLogEvent({ braze: 'view_consulting' }, { braze: { from } }));
  useEffect(() => reportView(), []);

  return (
    <View testID="consulting-card" style={[styles.card, (isFullWindow || isSilent) && styles.opaque]}>
      <SessionPage
        ref={page}
        hasOwnHeader
        url={address}
        title="구매 상담"
        style={styles.page}
        injectedJavaScript={NO_ZOOM_IN_SCRIPT}
        onLoadStart={() => {
          hasBegun.current = true;
        }}
        onLoadEnd={() => setSilent(!hasBegun.current)}
        onNavigationStateChange={(state) => setCanGoBack(state.canGoBack)}
        onMessage={(event) => {
          hasBegun.current = true;
          setSilent(false);
          void hear(event, () =>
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
