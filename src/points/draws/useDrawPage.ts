import { useRef, useState, type ComponentProps } from 'react';

import { getStore } from '@/core/state/store';
import { NAVIGATION_STATE_SCRIPT, NO_ZOOM_IN_SCRIPT } from '@/core/web/pageScripts';
import { isServicePage } from '@/core/web/webAddress';
import { runTargetHandler } from '@/integrations/pages/pageMessages';
import type { SessionPage } from '@/integrations/pages/SessionPage';
import { useGoBackOrHome } from '@/integrations/pages/useGoBackOrHome';
import { usePageBack } from '@/integrations/pages/usePageBack';
import { usePageSession } from '@/integrations/pages/usePageSession';
import { device } from '@/platform/device';
import type { HostedPageHandle, PageState } from '@/platform/hostedPage';

import type { EventDrawBridge, EventDrawSessionMessage } from './eventDrawBridge';

type Flags = Omit<EventDrawSessionMessage, 'token'>;

type Options<Screen> = {
  /** What the app does when the page sends a message. */
  targetHandlers: EventDrawBridge<Screen>;
  /** Values and functions of this screen that its handlers need. */
  screenContext: Screen;
  /** If the page closes and no other screen is open, the home opens. This becomes its route parameter `from`. */
  fromForHome?: string;
  /** Returns further values that are sent to the page together with the token when it has loaded. */
  getLoadFlags?: () => Flags;
};

/**
 * Connects a screen of the draws with its web page. Returns the props for `SessionPage` and for the header, the token
 * for the page's address, and a function that sends the current token to the open page.
 */
export function useDrawPage<Screen>({
  targetHandlers,
  screenContext,
  fromForHome,
  getLoadFlags,
}: Options<Screen>) {
  const page = useRef<HostedPageHandle>(null);
  const loadedUrl = useRef('');
  const [pageState, setPageState] = useState<PageState>({ url: '', canGoBack: false });
  const goBackOrHome = useGoBackOrHome();
  const { session, handlePageMessage } = usePageSession({ sendToken: () => sendSessionToPage() });

  const goBackInPage = usePageBack(page, pageState.canGoBack, pageState);

  /** Sends the member's token to the page. If a link has led to another company's page, sends null in its place. */
  function sendSessionToPage(flags?: Flags): void {
    const url = loadedUrl.current;
    const token = isServicePage(url) ? getStore().getState().auth.accessToken : null;
    page.current?.post(JSON.stringify({ token, ...flags } satisfies EventDrawSessionMessage), url);
  }

  const pageProps: Omit<ComponentProps<typeof SessionPage>, 'url'> = {
    ref: page,
    applicationNameForUserAgent: `App/${device.appVersion}`,
    allowsBackForwardNavigationGestures: true,
    // On iOS, `onLoadStart` runs while the previous page is still open. So this injects the same script into the new
    // page.
    injectedJavaScriptBeforeContentLoaded: NAVIGATION_STATE_SCRIPT,
    injectedJavaScript: NO_ZOOM_IN_SCRIPT,
    onLoadStart: () => page.current?.runScript(NAVIGATION_STATE_SCRIPT),
    onLoadEnd: (url) => {
      loadedUrl.current = url;
      sendSessionToPage(getLoadFlags?.());
    },
    onNavigationStateChange: setPageState,
    onMessage: (event) =>
      void handlePageMessage(event, () =>
        runTargetHandler(targetHandlers, event, {
          ...screenContext,
          leave: () => goBackOrHome(fromForHome),
          updateNavigationState: () => setPageState({ url: event.url, canGoBack: event.canGoBack }),
        }),
      ),
  };
  const headerProps = { browserNavState: pageState, handleBrowserBack: goBackInPage };
  return { pageProps, headerProps, sendSessionToPage, token: session.accessToken };
}
