import { useEffect, useEffectEvent, useRef, useState, type ComponentProps, type RefObject } from 'react';

import { isWeb } from '@/core/config/platformFlags';
import { createReplaceAddressScript } from '@/core/web/pageScripts';
import type { HostedPageHandle } from '@/platform/hostedPage';
import { useAnswerTimeout } from '@/platform/useAnswerTimeout';
import { SCREEN_HEADER_HEIGHT } from '@/ui/headers/HeaderStyles';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';

import { HostedPageLayout } from './HostedPageLayout';

type Props = ComponentProps<typeof HostedPageLayout> & { ref: RefObject<HostedPageHandle | null> };

const removeQuery = (address: string) => address.split('?')[0];

/** When `url` changes, loads the new address in the same web view, so that the page keeps its `sessionStorage`. */
function PageInSameWebView({ ref, url, onLoadEnd, onError, ...layoutProps }: Props) {
  /** The web view and the address with which it was opened. Another `key` replaces the web view. */
  const [webView, setWebView] = useState({ initialUrl: url, key: 0 });
  const [isLoadingNewUrl, setLoadingNewUrl] = useState(false);
  const requestedUrl = useRef(url);
  /** The address that was loaded last. Empty after a failure. */
  const loadedUrl = useRef('');
  useLoadingOverlay(isLoadingNewUrl, layoutProps.hasOwnHeader ? 0 : SCREEN_HEADER_HEIGHT);

  function replaceWebView(): void {
    loadedUrl.current = '';
    setLoadingNewUrl(false);
    setWebView({ initialUrl: url, key: webView.key + 1 });
  }
  // If the server doesn't answer, the user can continue with the previous page, which is still there.
  const noteAnswer = useAnswerTimeout({ url, onSilence: () => setLoadingNewUrl(false) });

  const loadNewUrl = useEffectEvent(() => {
    if (requestedUrl.current === url) return;
    // False while the page is still loading, or if the user has followed a link to another page. Back would lead from
    // there to the page with the previous token, so only a new web view helps.
    const isRequestedPageOpen = removeQuery(loadedUrl.current) === removeQuery(requestedUrl.current);
    requestedUrl.current = url;
    // Undefined after a failed load. `loadedUrl` doesn't show that, because Android also reports the end of such a
    // load.
    const page = ref.current;
    if (!isRequestedPageOpen || !page) return replaceWebView();
    page.runScript(createReplaceAddressScript(url));
    setLoadingNewUrl(true);
  });
  useEffect(() => loadNewUrl(), [url]);

  return (
    <HostedPageLayout
      {...layoutProps}
      key={webView.key}
      ref={ref}
      url={webView.initialUrl}
      onLoadEnd={(address) => {
        loadedUrl.current = address;
        noteAnswer();
        setLoadingNewUrl(false);
        onLoadEnd?.(address);
      }}
      onError={() => {
        loadedUrl.current = '';
        // The button of the error page loads the web view's initial address again, which is outdated here.
        if (webView.initialUrl !== url) replaceWebView();
        onError?.();
      }}
    />
  );
}

/**
 * A hosted page whose address contains the member's token. When the user signs in, the address changes and the page
 * reloads. Pages restore the user's choices and scroll position from `sessionStorage` then. A browser keeps that for
 * all pages of a tab. On phones a new web view would have an empty one, so the page reloads in the same web view.
 */
export const SessionPage = isWeb ? HostedPageLayout : PageInSameWebView;
