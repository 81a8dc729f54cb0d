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
  /** The parameter `from` of the home screen, which opens if the page closes and no other screen is open. */
  fromForHome?: string;
  /** Returns what the page gets together with the token when it has loaded. */
  getLoadFlags?: () => Flags;
};

/**
 * Connects a screen of the draws with its web page: sends the member's token to the page, and handles the messages that
 * the page posts. Returns the props for `SessionPage` and for the header.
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
  function runHandler(event: PageMessageEvent): void {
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
    // On iOS, the previous page is still open when this runs, so the new page gets the script from
    // `injectedJavaScriptBeforeContentLoaded`.
    onLoadStart: () => page.current?.runScript(NAVIGATION_STATE_SCRIPT),
    onLoadEnd: (url) => {
      loadedUrl.current = url;
      sendSessionToPage(getLoadFlags?.());
    },
    onNavigationStateChange: setPageState,
    onMessage: (event) => void handlePageMessage(event, () => runHandler(event)),
  };
  const headerProps = { browserNavState: pageState, handleBrowserBack: goBackInPage };
  return { pageProps, headerProps, sendSessionToPage, token: session.accessToken };
}
