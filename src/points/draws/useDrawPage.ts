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
  targets: EventDrawBridge<Screen>;
  screen: Screen;
  /** If the page closes and no screen is open below it, the home opens and gets this as its `from`. */
  fromForHome?: string;
  /** Returns what is posted into the page with the token when it has loaded. */
  getLoadFlags?: () => Flags;
};

/**
 * Connects a hosted page of the draws with its screen. Returns the props for `SessionPage` and for the header, the token
 * for the page's address, and a function that posts the token into the page.
 */
export function useDrawPage<Screen>({ targets, screen, fromForHome, getLoadFlags }: Options<Screen>) {
  const page = useRef<HostedPageHandle>(null);
  const loadedUrl = useRef('');
  const [pageState, setPageState] = useState<PageState>({ url: '', canGoBack: false });
  const leave = useGoBackOrHome();
  const { session, handlePageMessage: hear } = usePageSession({ sendToken: () => postSession() });

  const goBackInPage = usePageBack(page, pageState.canGoBack, pageState);

  /** Posts null in place of the token if a link has led to another company's page. */
  function postSession(flags?: Flags): void {
    const url = loadedUrl.current;
    const token = isServicePage(url) ? getStore().getState().auth.accessToken : null;
    page.current?.post(JSON.stringify({ token, ...flags } satisfies EventDrawSessionMessage), url);
  }

  const pageProps: Omit<ComponentProps<typeof SessionPage>, 'url'> = {
    ref: page,
    applicationNameForUserAgent: `App/${device.appVersion}`,
    allowsBackForwardNavigationGestures: true,
    // On iOS, `onLoadStart` comes while the previous page is still there. So the new page gets the same script here.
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
          leave: () => leave(fromForHome),
          updateNavigationState: () => setPageState({ url: event.url, canGoBack: event.canGoBack }),
        }),
      ),
  };
  const headerProps = { browserNavState: pageState, handleBrowserBack: goBackInPage };
  return { pageProps, headerProps, postSession, token: session.accessToken };
}
