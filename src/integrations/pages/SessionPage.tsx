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
  /** The address with which the web view was opened. A new `key` replaces the web view by a new one. */
  const [webView, setWebView] = useState({ initialUrl: url, key: 0 });
  const [isLoadingNewUrl, setLoadingNewUrl] = useState(false);
  const requestedUrl = useRef(url);
  /** The address of the page that has loaded last. Empty after a failed load. */
  const loadedUrl = useRef('');
  useLoadingOverlay(isLoadingNewUrl, layoutProps.hasOwnHeader ? 0 : SCREEN_HEADER_HEIGHT);

  function replaceWebView(): void {
    loadedUrl.current = '';
    setLoadingNewUrl(false);
    setWebView({ initialUrl: url, key: webView.key + 1 });
  }
  // If the server doesn't answer, hide the loading overlay. The user can then continue with the previous page.
  const cancelAnswerTimeout = useAnswerTimeout({ url, onSilence: () => setLoadingNewUrl(false) });

  const loadNewUrl = useEffectEvent(() => {
    const previousUrl = requestedUrl.current;
    if (previousUrl === url) return;
    requestedUrl.current = url;
    // False if the page is still loading, or if the user has followed a link to another page.
    const isPreviousPageOpen = removeQuery(loadedUrl.current) === removeQuery(previousUrl);
    const page = ref.current; // Null after a failed load.
    if (!isPreviousPageOpen || !page) return replaceWebView();
    // The new address replaces the old one in the page's history, so that back doesn't lead to the old one.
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
        cancelAnswerTimeout();
        setLoadingNewUrl(false);
        onLoadEnd?.(address);
      }}
      onError={() => {
        loadedUrl.current = '';
        // The error page has a retry button, which loads the initial address again. So replace an outdated address.
        if (webView.initialUrl !== url) replaceWebView();
        onError?.();
      }}
    />
  );
}

/**
 * A hosted page that keeps the user's choices when the user signs in. The page then reloads, because its address
 * contains the member's token, and reads the choices from its `sessionStorage`. On phones, a new web view would have
 * an empty `sessionStorage`. So the page reloads in the same web view.
 */
export const SessionPage = isWeb ? HostedPageLayout : PageInSameWebView;
