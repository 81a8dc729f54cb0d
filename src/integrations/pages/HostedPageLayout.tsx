import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useLayoutEffect, useRef, useState, type ReactNode, type RefObject } from 'react';
import { Platform } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { ForeignPageContext } from '@/core/navigation/ForeignPageContext';
import { runAfterLeaving } from '@/core/navigation/leaveGuard';
import { push } from '@/core/navigation/navigation';
import { WEB } from '@/core/navigation/routeNames';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { isServicePage, parseWebAddress, getShortHost } from '@/core/web/webAddress';
import { openScreenAbove, getScreenPath } from '@/integrations/links/openLink';
import {
  HostedPage,
  type HostedPageHandle,
  type HostedPageProps,
  type PageState,
} from '@/platform/hostedPage';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { useGoBack } from '@/ui/headers/useGoBack';
import { useKeyboardOverlap } from '@/ui/keyboard/keyboard';
import { LoadingBackdrop } from '@/ui/overlays/LoadingBackdrop';
import { ErrorScreen } from '@/ui/screens/ErrorScreen';

import { WebHeader } from './WebHeader';

type Props = Omit<HostedPageProps, 'ref'> & {
  ref?: RefObject<HostedPageHandle | null>;
  /** Shown above the page. For a page of another website, a header with the name of its host is shown instead. */
  header?: ReactNode;
  /** True if the page itself contains a header. The app then only shows its own header after a failed load. */
  hasOwnHeader?: boolean;
  /** Called by the back button of the app's header. By default it closes the screen. */
  leave?: () => void;
  /** Shown on top of the page, such as a floating button. */
  children?: ReactNode;
};

/**
 * Fills a screen with a hosted page and its header. If the page can't be loaded, an error page with a retry button
 * replaces it. Links of the page to screens of the app open these screens.
 */
export function HostedPageLayout({
  ref,
  header,
  hasOwnHeader,
  leave,
  onError,
  onMessage,
  onNavigationStateChange,
  children,
  ...pageProps
}: Props) {
  const ownRef = useRef<HostedPageHandle>(null);
  const page = ref ?? ownRef;
  const [failedUrl, setFailedUrl] = useState<string>();
  const [pageState, setPageState] = useState<PageState>({ url: pageProps.url, canGoBack: false });
  const keyboardOverlap = useKeyboardOverlap();
  const navigation = use(NavigationContext);
  const isCovered = () => navigation?.isFocused() === false;
  const isFocused = useIsScreenFocused();
  useEffect(() => {
    // In browsers, the page disappears when the user follows its link to a screen of the app. Restore the page when the
    // user returns from that screen.
    if (isFocused) page.current?.comeBack();
  }, [page, isFocused]);
  const setForeignPageFocused = use(ForeignPageContext);
  const goBack = useGoBack();

  /** Called for each link in the page. If it leads to a screen of the app, opens this screen and returns true. */
  function openLinkedScreen(address: string, shouldClosePage = false): boolean {
    // In browsers, this is only called for links to the app. If the app has no screen for the link, open the home.
    const path = getScreenPath(address) ?? (isWeb ? '/home' : undefined);
    if (path === undefined) return false;
    // Another screen covers the page, so the user has not pressed the link. Ignore it.
    if (isCovered()) return true;

    // The page has opened the link by itself, and would do so again when the user returns. So close the page.
    if (shouldClosePage) runAfterLeaving(() => openScreenAbove(path), leave ?? goBack);
    else openScreenAbove(path);
    // If the link leads to the screen with this page, no other screen covers the page now. So restore the page at once.
    setTimeout(() => {
      if (!isCovered()) page.current?.comeBack();
    });
    return true;
  }

  function updatePageState(next: PageState): void {
    setPageState(next);
    onNavigationStateChange?.(next);
  }

  const isForeignPage = !isServicePage(pageState.url);
  const isForeignPageFocused = isFocused && isForeignPage;
  useLayoutEffect(() => {
    if (!isForeignPageFocused) return undefined;
    setForeignPageFocused(true);
    return () => setForeignPageFocused(false);
  }, [isForeignPageFocused, setForeignPageFocused]);

  // Above a page of another website, show its host instead of the title. The title may come from a link, whose
  // author may pretend that the page belongs to the service.
  const foreignHost = isForeignPage ? getShortHost(pageState.url) : ''; // Also empty while the host is not known.
  const needsHostHeader = isForeignPage && Boolean(foreignHost || header);
  const shownHeader = needsHostHeader ? (
    <WebHeader
      title={foreignHost}
      browserNavState={pageState}
      handleBrowserBack={() => page.current?.goBack()}
      leave={leave}
    />
  ) : (
    header
  );

  if (failedUrl === pageProps.url) {
    return (
      <>
        {shownHeader || (hasOwnHeader && <ScreenHeader handleLeftClick={leave} />)}
        <ErrorScreen type="network" resetError={() => setFailedUrl(undefined)} />
      </>
    );
  }
  return (
    <>
      {shownHeader}
      <HostedPage
        renderLoading={() => <LoadingBackdrop />}
        onOpenWindow={(url) => !isCovered() && push(WEB, { url })}
        onLink={openLinkedScreen}
        {...pageProps}
        ref={page}
        title={foreignHost || pageProps.title}
        // On iOS the web view itself makes room for the keyboard. On Android, not every version of the web view does.
        style={[pageProps.style, Platform.OS === 'android' && { marginBottom: keyboardOverlap }]}
        onNavigationStateChange={updatePageState}
        onMessage={(event) => {
          // Browsers hide the address of a page from another website. But each message contains the
          // sender's origin, such as "https://example.com". Use it for the header until the address is
          // known.
          const { origin } = event;
          if (origin)
            setPageState((last) =>
              parseWebAddress(last.url)?.origin === origin ? last : { ...last, url: origin },
            );
          onMessage?.({ ...event, isCovered: isCovered() });
        }}
        onError={() => {
          setFailedUrl(pageProps.url);
          // The error page has replaced the hosted page, so there is no page to go back to.
          updatePageState({ url: pageProps.url, canGoBack: false });
          onError?.();
        }}
      />
      {children}
    </>
  );
}
