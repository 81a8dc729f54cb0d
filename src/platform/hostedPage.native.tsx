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
 * Creates a script that sends a message to the page, but only if the page has this origin. The script itself has to
 * check the origin: when it runs, the web view may still show the previous page, which can belong to another site.
 */
const createMessageScript = (text: string, origin: string) => `
if (location.origin === ${JSON.stringify(origin)}) {
  ${MESSAGE_TARGET}.dispatchEvent(new MessageEvent('message', { data: ${JSON.stringify(text)} }));
}
true;`;

/** Web views report a progress of up to 0.1 before the host answers. Above this value, the answer has begun. */
const PROGRESS_BEFORE_ANSWER = 0.15;

const SCROLL_TO_TOP = "window.scrollTo({ top: 0, left: 0, behavior: 'smooth' }); true;";

/** True for a link to another app, such as "tel:…". */
const isLinkToOtherApp = (address: string) => /^(?!https?:|about:)[a-z][a-z\d+.-]*:/i.test(address);

/** Creates a script with which the page leads to another address. */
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
  /** Only set on iOS: true while the next page loads and the previous one is still shown. */
  const isPreviousPageShown = useRef(false);
  const { page, restart } = usePageRestarts(url);
  const noteAnswer = useAnswerTimeout({ url, onSilence: () => onError?.() });

  /** Returns the whole address of the page that has sent a message. Android reports only its origin. */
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

  /**
   * Called when the system has ended the process of the page: the page has crashed, or the system needed its memory.
   */
  function handleProcessEnd(): void {
    // A page that crashes even before it has loaded would do so again after each restart.
    const hasCrashedAtStart = AppState.currentState === 'active' && !hasLoaded.current;
    if (hasCrashedAtStart) return onError?.();
    hasLoaded.current = false;
    restart(shownUrl.current);
  }

  /** Opens a link to another app. As in a browser, this needs a touch of the user: the page can't do it by itself. */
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
        // The web view must load the same page that the app has checked. It could understand an address such as
        // "http://own.host\@other.host" in another way than the app. So it gets the parsed address.
        uri: parseWebAddress(page.url)?.href ?? 'about:blank',
        headers: isServicePage(page.url) ? headers : undefined,
      }}
      originWhitelist={['*']}
      onTouchStart={() => {
        lastTouchTime.current = Date.now();
      }}
      onShouldStartLoadWithRequest={({ url: next, isTopFrame }) => {
        // The first page always loads here, even if the app has a screen for its address. If the app opened that screen
        // instead, the web view would stay empty, and the user would come back to it.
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
      // The loading view covers the page, because the two would share the height if it stood beside the page.
      renderLoading={() => <View style={StyleSheet.absoluteFill}>{renderLoading?.()}</View>}
      // Replaces the web view's error message, which is in English. The screens show the failure themselves.
      renderError={() => blank}
      onMessage={({ nativeEvent: { data, url: sender, canGoBack } }) =>
        onMessage?.({ text: data, url: getSenderUrl(sender), canGoBack })
      }
      onLoadStart={({ nativeEvent: { url: next, canGoBack } }) => {
        // Normally `onShouldStartLoadWithRequest` has opened the other app already, and has stopped this load. But
        // Android doesn't wait for its answer if the app's script is busy. So return to the page with the link.
        if (isLinkToOtherApp(next)) return canGoBack ? webView.current?.goBack() : restart(shownUrl.current);
        isPreviousPageShown.current = Platform.OS === 'ios';
        onLoadStart?.(next);
      }}
      onLoadProgress={({ nativeEvent }) => {
        if (nativeEvent.progress > PROGRESS_BEFORE_ANSWER) noteAnswer();
      }}
      onLoadEnd={({ nativeEvent }) => {
        noteAnswer();
        hasLoaded.current = true;
        // This event also follows a step inside the page. `loading` is then true if another page is still being loaded.
        isPreviousPageShown.current = Platform.OS === 'ios' && nativeEvent.loading;
        onLoadEnd?.(nativeEvent.url);
      }}
      onError={(event) => {
        if (!isLinkToOtherApp(event.nativeEvent.url)) return onError?.();
        // `onLoadStart` has already returned to the previous page, so no error must cover it.
        event.preventDefault();
      }}
      onHttpError={({ nativeEvent }) => {
        if (nativeEvent.statusCode >= 500) onError?.();
      }}
      onNavigationStateChange={(state) => {
        if (isLinkToOtherApp(state.url)) return;
        // On iOS, this event reports the address of the next page while the previous page is still visible. If the
        // visible page belongs to another website, keep its address for now: it must not appear under the name of this
        // service.
        const isForeignPageShown = isPreviousPageShown.current && isForeignPage(shownUrl.current);
        if (isForeignPageShown && !isForeignPage(state.url)) return;
        shownUrl.current = state.url;
        onNavigationStateChange?.(state);
      }}
    />
  );
}

const styles = StyleSheet.create({ blank: { backgroundColor: Colors.base.white } });
