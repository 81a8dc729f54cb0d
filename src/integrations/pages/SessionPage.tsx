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

/** Shows a hosted page. When `url` changes, the same web view loads the new address, and keeps its `sessionStorage`. */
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
    // False if the page is still loading, or if the user has followed a link from it to another page.
    const isRequestedPageOpen = removeQuery(loadedUrl.current) === removeQuery(requestedUrl.current);
    requestedUrl.current = url;
    const page = ref.current; // Null after a failed load.
    // Only the requested page itself can replace its address. On another page, back would lead to the old address.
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
        // The retry button of the error page would load the initial address of the web view, which may be outdated.
        if (webView.initialUrl !== url) replaceWebView();
        onError?.();
      }}
    />
  );
}

/**
 * A hosted page whose address contains the member's token. When the user signs in, the page reloads with a new address,
 * and restores the user's choices from its `sessionStorage`. On phones, a new web view would have an empty storage. So
 * the page has to reload in the same web view.
 */
export const SessionPage = isWeb ? HostedPageLayout : PageInSameWebView;
