import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useLayoutEffect, useRef, useState, type ReactNode, type RefObject } from 'react';
import { Platform } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { ForeignPageContext } from '@/core/navigation/ForeignPageContext';
import { runAfterLeaving } from '@/core/navigation/leaveGuard';
import { push } from '@/core/navigation/navigation';
import { WEB } from '@/core/navigation/routeNames';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { isServicePage, parseWebAddress, shortenHost } from '@/core/web/webAddress';
import { openScreenAbove, screenPathOf } from '@/integrations/links/openLink';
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
  /** The bar above the page. A page of others stands under its host instead. */
  header?: ReactNode;
  /** The way back is a button of the page: without the page the app offers one. */
  hasOwnHeader?: boolean;
  /** Where that leads, if not one screen back. */
  leave?: () => void;
  /** What the app lays over the page. */
  children?: ReactNode;
};

/** The hosted page that a screen exists for. When it can't be loaded, the error page offers to try again. */
export function HostedPageLayout({
  ref,
  header,
  hasOwnHeader,
  leave,
  onError,
  onMessage,
  onNavigationStateChange,
  children,
  ...page
}: Props) {
  const ownRef = useRef<HostedPageHandle>(null);
  const handle = ref ?? ownRef;
  const [failedUrl, setFailedUrl] = useState<string>();
  const [state, setState] = useState<PageState>({ url: page.url, canGoBack: false });
  const overlap = useKeyboardOverlap();
  const navigation = use(NavigationContext);
  const isCovered = () => navigation?.isFocused() === false;
  const isInFront = useIsScreenFocused();
  useEffect(() => {
    if (isInFront) handle.current?.comeBack();
  }, [handle, isInFront]);
  const tellForeign = use(ForeignPageContext);
  const goBack = useGoBack();

  /** A page's link to the app's own mobile web opens the screen, and not the whole app inside of the page. */
  function followAppLink(address: string, isGone = false): boolean {
    // A browser tells only of links to the app, which begins with the home where there is no such screen.
    const path = screenPathOf(address) ?? (isWeb ? '/home' : undefined);
    if (path && !isCovered()) {
      if (isGone) runAfterLeaving(() => openScreenAbove(path), leave ?? goBack);
      else openScreenAbove(path);
      // The link may name the screen that is in front.
      setTimeout(() => !isCovered() && handle.current?.comeBack());
    }
    return path !== undefined;
  }

  function moveTo(next: PageState): void {
    setState(next);
    onNavigationStateChange?.(next);
  }

  // Whoever made a link chose its title, and the service's own pages lead to others too. Not every host is known.
  const host = isServicePage(state.url) ? null : shortenHost(state.url);
  const isForeign = isInFront && host !== null;
  useLayoutEffect(() => {
    if (!isForeign) return undefined;
    tellForeign(true);
    return () => tellForeign(false);
  }, [isForeign, tellForeign]);

  const bar =
    host || (host !== null && header) ? (
      <WebHeader
        title={host}
        browserNavState={state}
        handleBrowserBack={() => handle.current?.goBack()}
        leave={leave}
      />
    ) : (
      header
    );

  if (failedUrl === page.url) {
    return (
      <>
        {bar || (hasOwnHeader && <ScreenHeader handleLeftClick={leave} />)}
        <ErrorScreen type="network" resetError={() => setFailedUrl(undefined)} />
      </>
    );
  }
  return (
    <>
      {bar}
      <HostedPage
        renderLoading={() => <LoadingBackdrop />}
        onOpenWindow={(url) => !isCovered() && push(WEB, { url })}
        onLink={followAppLink}
        {...page}
        ref={handle}
        title={host || page.title}
        // Of the web views only that of iOS makes room for the keyboard in every version.
        style={[page.style, Platform.OS === 'android' && { marginBottom: overlap }]}
        onNavigationStateChange={moveTo}
        onMessage={(event) => {
          // In a browser a page may not say where it is, but a message tells whose it is.
          const { origin } = event;
          if (origin)
            setState((last) =>
              parseWebAddress(last.url)?.origin === origin ? last : { ...last, url: origin },
            );
          onMessage?.({ ...event, isCovered: isCovered() });
        }}
        onError={() => {
          setFailedUrl(page.url);
          // The page's history has gone with it.
          moveTo({ url: page.url, canGoBack: false });
          onError?.();
        }}
      />
      {children}
    </>
  );
}
