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
import type { HostedPageHandle, PageMessageEvent, PageState } from '@/platform/hostedPage';

import type { EventDrawBridge, EventDrawSessionMessage } from './eventDrawBridge';

type Flags = Omit<EventDrawSessionMessage, 'token'>;

type Options<Screen> = {
  /** The handlers for the messages of the page. */
  targetHandlers: EventDrawBridge<Screen>;
  /** The values and functions that the handlers need from this screen. */
  screenContext: Screen;
  /** If no other screen is open when the page closes, the home screen opens, with this text as its parameter `from`. */
  fromForHome?: string;
  /** Returns the flags that the page gets together with the token when it has loaded. */
  getLoadFlags?: () => Flags;
};

/**
 * Connects a screen with the web page of a draw: sends the member's token to the page, and handles the page's messages.
 * Returns the props for the page and for the header above it.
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

  /** Sends the member's token to the open page. */
  function sendSessionToPage(flags?: Flags): void {
    const url = loadedUrl.current;
    // A link may have led to a page of another company, which must not get the token.
    const token = isServicePage(url) ? getStore().getState().auth.accessToken : null;
    const message: EventDrawSessionMessage = { token, ...flags };
    page.current?.post(JSON.stringify(message), url);
  }

  /** Calls the handler for a message of the page. */
  function runMessageHandler(event: PageMessageEvent): void {
    runTargetHandler(targetHandlers, event, {
      ...screenContext,
      leave: () => goBackOrHome(fromForHome),
      updateNavigationState: () => setPageState({ url: event.url, canGoBack: event.canGoBack }),
    });
  }

  const pageProps: Omit<ComponentProps<typeof SessionPage>, 'url'> = {
    ref: page,
    applicationNameForUserAgent: `App/${device.appVersion}`,
    allowsBackForwardNavigationGestures: true,
    injectedJavaScriptBeforeContentLoaded: NAVIGATION_STATE_SCRIPT,
    injectedJavaScript: NO_ZOOM_IN_SCRIPT,
    // On iOS, this runs while the previous page is still open. So the new page also gets the script from
    // `injectedJavaScriptBeforeContentLoaded`.
    onLoadStart: () => page.current?.runScript(NAVIGATION_STATE_SCRIPT),
    onLoadEnd: (url) => {
      loadedUrl.current = url;
      sendSessionToPage(getLoadFlags?.());
    },
    onNavigationStateChange: setPageState,
    onMessage: (event) => void handlePageMessage(event, () => runMessageHandler(event)),
  };
  const headerProps = { browserNavState: pageState, handleBrowserBack: goBackInPage };
  return { pageProps, headerProps, sendSessionToPage, token: session.accessToken };
}
