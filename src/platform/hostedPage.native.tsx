import { useImperativeHandle, useRef } from 'react';
import { AccessibilityInfo, AppState, Platform, StyleSheet, View } from 'react-native';
import { WebView } from 'react-native-webview';

import { Colors } from '@/core/theme';
import { isForeignPage, isServicePage, parseWebAddress } from '@/core/web/webAddress';

import { openAppLink } from './appLink';
import type { HostedPageProps } from './hostedPage';
import { ANSWER_TIMEOUT, useAnswerTimeout } from './useAnswerTimeout';
import { usePageRestarts } from './usePageRestarts';

/** The object on which pages listen for the app's messages. */
const MESSAGE_TARGET = Platform.OS === 'ios' ? 'window' : 'document';

/**
 * Creates a script that sends a message to the page. The script first checks the page's origin, because the web view
 * may still show the previous page, which can belong to another website.
 */
const createMessageScript = (text: string, origin: string) => `
if (location.origin === ${JSON.stringify(origin)}) {
  ${MESSAGE_TARGET}.dispatchEvent(new MessageEvent('message', { data: ${JSON.stringify(text)} }));
}
true;`;

/** The load progress of a page is at most 0.1 until the host answers. Above this value, the host has answered. */
const PROGRESS_BEFORE_ANSWER = 0.15;

const SCROLL_TO_TOP = "window.scrollTo({ top: 0, left: 0, behavior: 'smooth' }); true;";

/** True for a link to another app, such as "tel:…". */
const isLinkToOtherApp = (address: string) => /^(?!https?:|about:)[a-z][a-z\d+.-]*:/i.test(address);

/** Creates a script that opens another address in the web view. */
const createNavigationScript = (address: string) => `location.href = ${JSON.stringify(address)}; true;`;

/** Shows a web page inside the app. A new `url` loads a new page, whose history is empty. */
export const HostedPage = (props: HostedPageProps) => <PageView key={props.url} {...props} />;

function PageView({
  url,
  title,
  headers,
  renderLoading,
  onMessage,
  onLoadStart,
  onLoadEnd,
  onError,
  onNavigationStateChange,
  onOpenWindow,
  onLink,
  ref,
  ...settings
}: HostedPageProps) {
  const webView = useRef<WebView>(null);
  const shownUrl = useRef(url);
  const hasLoaded = useRef(false);
  const lastTouchTime = useRef(-Infinity);
  /** On iOS, true while the next page loads and the previous page is still shown. On Android always false. */
  const isPreviousPageShown = useRef(false);
  const { page, restart } = usePageRestarts(url);
  const cancelAnswerTimeout = useAnswerTimeout({ url, onSilence: () => onError?.() });

  /** Returns the whole address of the page that has sent a message. On Android, `sender` is only the page's origin. */
  const getSenderUrl = (sender: string) =>
    sender === parseWebAddress(shownUrl.current)?.origin ? shownUrl.current : sender;

  useImperativeHandle(ref, () => ({
    goBack: () => webView.current?.goBack(),
    post: (text, address) => {
      const origin = parseWebAddress(address)?.origin;
      if (origin) webView.current?.injectJavaScript(createMessageScript(text, origin));
    },
    runScript: (script) => webView.current?.injectJavaScript(script),
    scrollToTop: () => webView.current?.injectJavaScript(SCROLL_TO_TOP),
    comeBack: () => undefined,
  }));

  /** Called when the page has crashed, or when the system has stopped it to free memory. Usually loads it again. */
  function handleProcessEnd(): void {
    // A page that crashes before it has loaded would crash again after each restart. So show an error.
    const hasCrashedAtStart = AppState.currentState === 'active' && !hasLoaded.current;
    if (hasCrashedAtStart) return onError?.();
    hasLoaded.current = false;
    restart(shownUrl.current);
  }

  /** Opens a link to another app, but only after a touch of the user. A page must not open other apps by itself. */
  async function openOtherApp(link: string): Promise<void> {
    // The touch may be some seconds old, because some pages ask their server before they open the link.
    const isAfterTouch = Date.now() - lastTouchTime.current < ANSWER_TIMEOUT;
    // Screen readers press links without a touch.
    const isAllowed = isAfterTouch || (await AccessibilityInfo.isScreenReaderEnabled());
    if (!isAllowed) return;
    await openAppLink(link, (address) => webView.current?.injectJavaScript(createNavigationScript(address)));
  }

  const blank = <View style={[StyleSheet.absoluteFill, styles.blank, settings.style]} />;
  if (page.isWaiting) return blank;
  return (
    <WebView<object>
      {...settings}
      key={page.key}
      ref={webView}
      accessibilityLabel={title}
      source={{
        // Load the parsed address, not the original text. The web view and the app could understand a text such as
        // "http://own.host\@other.host" differently, and the app would trust a page of the wrong host.
        uri: parseWebAddress(page.url)?.href ?? 'about:blank',
        headers: isServicePage(page.url) ? headers : undefined,
      }}
      originWhitelist={['*']}
      onTouchStart={() => {
        lastTouchTime.current = Date.now();
      }}
      onShouldStartLoadWithRequest={({ url: next, isTopFrame }) => {
        // Only links can open a screen of the app. The first page always loads here, because the web view
        // would otherwise stay empty.
        const isLinkInPage = hasLoaded.current && isTopFrame !== false;
        if (isLinkInPage && onLink?.(next)) return false;
        if (parseWebAddress(next) || next.startsWith('about:')) return true;
        void openOtherApp(next);
        return false;
      }}
      onOpenWindow={({ nativeEvent: { targetUrl } }) =>
        parseWebAddress(targetUrl) ? onOpenWindow?.(targetUrl) : void openOtherApp(targetUrl)
      }
      onContentProcessDidTerminate={handleProcessEnd}
      onRenderProcessGone={handleProcessEnd}
      overScrollMode={settings.bounces === false ? 'never' : 'always'}
      startInLoadingState={Boolean(renderLoading)}
      // Without `absoluteFill`, the loading view and the page would share the height.
      renderLoading={() => <View style={StyleSheet.absoluteFill}>{renderLoading?.()}</View>}
      // Replaces the web view's error message, which is in English. The screens show the failure themselves.
      renderError={() => blank}
      onMessage={({ nativeEvent: { data, url: sender, canGoBack } }) =>
        onMessage?.({ text: data, url: getSenderUrl(sender), canGoBack })
      }
      onLoadStart={({ nativeEvent: { url: next, canGoBack } }) => {
        // `onShouldStartLoadWithRequest` has opened the other app. It also stops the web view from loading
        // the link, but Android sometimes doesn't wait for that. Then return from the empty page to the page
        // with the link.
        if (isLinkToOtherApp(next)) return canGoBack ? webView.current?.goBack() : restart(shownUrl.current);
        isPreviousPageShown.current = Platform.OS === 'ios';
        onLoadStart?.(next);
      }}
      onLoadProgress={({ nativeEvent }) => {
        if (nativeEvent.progress > PROGRESS_BEFORE_ANSWER) cancelAnswerTimeout();
      }}
      onLoadEnd={({ nativeEvent }) => {
        cancelAnswerTimeout();
        hasLoaded.current = true;
        // This event also fires when a page only changes its own address. Then another page may still be loading.
        isPreviousPageShown.current = Platform.OS === 'ios' && nativeEvent.loading;
        onLoadEnd?.(nativeEvent.url);
      }}
      onError={(event) => {
        if (!isLinkToOtherApp(event.nativeEvent.url)) return onError?.();
        // The web view couldn't load a link to another app, and `onLoadStart` has already returned to the
        // previous page. This prevents an error message above that page.
        event.preventDefault();
      }}
      onHttpError={({ nativeEvent }) => {
        if (nativeEvent.statusCode >= 500) onError?.();
      }}
      onNavigationStateChange={(state) => {
        if (isLinkToOtherApp(state.url)) return;
        // On iOS, the address changes while the previous page is still visible. A page of another website must not
        // appear under an address of this service. So keep its own address for now.
        const isForeignPageShown = isPreviousPageShown.current && isForeignPage(shownUrl.current);
        if (isForeignPageShown && !isForeignPage(state.url)) return;
        shownUrl.current = state.url;
        onNavigationStateChange?.(state);
      }}
    />
  );
}

const styles = StyleSheet.create({ blank: { backgroundColor: Colors.base.white } });
