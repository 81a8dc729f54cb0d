import { useRef, useState, type ComponentProps } from 'react';

import { getStore } from '@/core/state/store';
import { NAVIGATION_STATE_SCRIPT, NO_ZOOM_IN_SCRIPT } from '@/core/web/pageScripts';
import { isServicePage } from '@/core/web/webAddress';
import { runTargetHandler } from '@/integrations/pages/pageMessages';
import type { SessionPage } from '@/integrations/pages/SessionPage';
import { useLeavePage } from '@/integrations/pages/useLeavePage';
import { usePageBack } from '@/integrations/pages/usePageBack';
import { usePageSession } from '@/integrations/pages/usePageSession';
import { device } from '@/platform/device';
import type { HostedPageHandle, PageState } from '@/platform/hostedPage';

import type { EventDrawBridge, EventDrawSessionMessage } from './eventDrawBridge';

type Flags = Omit<EventDrawSessionMessage, 'token'>;

type Options<Screen> = {
  targets: EventDrawBridge<Screen>;
  screen: Screen;
  /** What the home is told when the page leaves for it. */
  leavesAs?: string;
  /** What the page is told beside the token when it has loaded. */
  getLoadFlags?: () => Flags;
};

/** The web view of a draw: what to hand to `SessionPage`, to its address and to the header, and a way to post the session. */
export function useDrawPage<Screen>({ targets, screen, leavesAs, getLoadFlags }: Options<Screen>) {
  const page = useRef<HostedPageHandle>(null);
  const loadedUrl = useRef('');
  const [pageState, setPageState] = useState<PageState>({ url: '', canGoBack: false });
  const leave = useLeavePage();
  const { session, hear } = usePageSession({ sendToken: () => postSession() });

  const goBackInPage = usePageBack(page, pageState.canGoBack, pageState);

  /** A link may have led to another company's page. That one learns nothing of the member. */
  function postSession(flags?: Flags): void {
    const url = loadedUrl.current;
    const token = isServicePage(url) ? getStore().getState().auth.accessToken : null;
    page.current?.post(JSON.stringify({ token, ...flags } satisfies EventDrawSessionMessage), url);
  }

  const pageProps: Omit<ComponentProps<typeof SessionPage>, 'url'> = {
    ref: page,
    applicationNameForUserAgent: `App/${device.appVersion}`,
    allowsBackForwardNavigationGestures: true,
    // The history script runs here too: on iOS a load starts while the former page is still there.
    injectedJavaScriptBeforeContentLoaded: NAVIGATION_STATE_SCRIPT,
    injectedJavaScript: NO_ZOOM_IN_SCRIPT,
    onLoadStart: () => page.current?.runScript(NAVIGATION_STATE_SCRIPT),
    onLoadEnd: (url) => {
      loadedUrl.current = url;
      postSession(getLoadFlags?.());
    },
    onNavigationStateChange: setPageState,
    onMessage: (event) =>
      void hear(event, () =>
        runTargetHandler(targets, event, {
          ...screen,
          leave: () => leave(leavesAs),
          updateNavigationState: () => setPageState({ url: event.url, canGoBack: event.canGoBack }),
        }),
      ),
  };
  const headerProps = { browserNavState: pageState, handleBrowserBack: goBackInPage };
  return { pageProps, headerProps, postSession, token: session.accessToken };
}
