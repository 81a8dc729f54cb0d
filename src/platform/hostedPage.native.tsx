import { useImperativeHandle, useRef } from 'react';
import { AccessibilityInfo, AppState, Platform, StyleSheet, View } from 'react-native';
import { WebView } from 'react-native-webview';

import { Colors } from '@/core/theme';
import { isForeignPage, isServicePage, parseWebAddress } from '@/core/web/webAddress';

import { openAppLink } from './appLink';
import type { HostedPageProps } from './hostedPage';
import { ANSWER_TIMEOUT, useAnswerTimeout } from './useAnswerTimeout';
import { usePageRestarts } from './usePageRestarts';

/** Where pages expect messages from the app: on the window on iOS, on the document on Android. */
const MESSAGE_TARGET = Platform.OS === 'ios' ? 'window' : 'document';

/**
 * The origin is checked inside the page: while the next page loads, the former document is still there,
 * and it may belong to another site.
 */
const postScript = (text: string, origin: string) => `
if (location.origin === ${JSON.stringify(origin)}) {
  ${MESSAGE_TARGET}.dispatchEvent(new MessageEvent('message', { data: ${JSON.stringify(text)} }));
}
true;`;

/** A web view reports up to a tenth of a load before anything has come. */
const HAS_BEGUN = 0.15;

const SCROLL_TO_TOP = "window.scrollTo({ top: 0, left: 0, behavior: 'smooth' }); true;";

/** Android's web view tries such a link as a page, too, when the script is too busy to say no. */
const isAppLink = (address: string) => /^(?!https?:|about:)[a-z][a-z\d+.-]*:/i.test(address);

const goScript = (address: string) => `location.href = ${JSON.stringify(address)}; true;`;

/** A web page of the service inside the app. Another address is another page with a history of its own. */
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
  const view = useRef<WebView>(null);
  const shownUrl = useRef(url);
  const hasLoaded = useRef(false);
  const touchedAt = useRef(-Infinity);
  const isNamedEarly = useRef(false);
  const { run, restart } = usePageRestarts(url);
  const noteAnswer = useAnswerTimeout({ url, onSilence: () => onError?.() });

  /** Of a page that posts, Android names only the origin. */
  const addressOf = (sender: string) =>
    sender === parseWebAddress(shownUrl.current)?.origin ? shownUrl.current : sender;

  useImperativeHandle(ref, () => ({
    goBack: () => view.current?.goBack(),
    post: (text, address) => {
      const origin = parseWebAddress(address)?.origin;
      if (origin) view.current?.injectJavaScript(postScript(text, origin));
    },
    runScript: (script) => view.current?.injectJavaScript(script),
    scrollToTop: () => view.current?.injectJavaScript(SCROLL_TO_TOP),
    comeBack: () => undefined,
  }));

  function endProcess(): void {
    // A page that cannot even load would end and begin for ever.
    if (AppState.currentState === 'active' && !hasLoaded.current) return onError?.();
    hasLoaded.current = false;
    restart(shownUrl.current);
  }

  /** As in a browser, it takes a touch to get from a page to another app. The page may ask its server first. */
  async function leaveFor(link: string): Promise<void> {
    const isAnswer = Date.now() - touchedAt.current < ANSWER_TIMEOUT;
    // A screen reader presses a link without touching it.
    if (!isAnswer && !(await AccessibilityInfo.isScreenReaderEnabled())) return;
    await openAppLink(link, (address) => view.current?.injectJavaScript(goScript(address)));
  }

  const blank = <View style={[StyleSheet.absoluteFill, styles.blank, settings.style]} />;
  if (run.isWaiting) return blank;
  return (
    <WebView<object>
      {...settings}
      key={run.number}
      ref={view}
      accessibilityLabel={title}
      source={{
        // The address as it was judged: the systems read "http://own.host\@other.host" in ways of their own.
        uri: parseWebAddress(run.url)?.href ?? 'about:blank',
        headers: isServicePage(run.url) ? headers : undefined,
      }}
      originWhitelist={['*']}
      onTouchStart={() => {
        touchedAt.current = Date.now();
      }}
      onShouldStartLoadWithRequest={({ url: next, isTopFrame }) => {
        // Without a page below, a screen that opens above would leave it blank.
        if (hasLoaded.current && isTopFrame !== false && onLink?.(next)) return false;
        if (parseWebAddress(next) || next.startsWith('about:')) return true;
        void leaveFor(next);
        return false;
      }}
      onOpenWindow={({ nativeEvent: { targetUrl } }) =>
        parseWebAddress(targetUrl) ? onOpenWindow?.(targetUrl) : void leaveFor(targetUrl)
      }
      onContentProcessDidTerminate={endProcess}
      onRenderProcessGone={endProcess}
      overScrollMode={settings.bounces === false ? 'never' : 'always'}
      startInLoadingState={Boolean(renderLoading)}
      // Left in the flow, it would share the height with the page.
      renderLoading={() => <View style={StyleSheet.absoluteFill}>{renderLoading?.()}</View>}
      // The web view's own notice is in English. The screens tell of a failure themselves.
      renderError={() => blank}
      onMessage={({ nativeEvent: { data, url: sender, canGoBack } }) =>
        onMessage?.({ text: data, url: addressOf(sender), canGoBack })
      }
      onLoadStart={({ nativeEvent: { url: next, canGoBack } }) => {
        if (isAppLink(next)) return canGoBack ? view.current?.goBack() : restart(shownUrl.current);
        isNamedEarly.current = Platform.OS === 'ios';
        onLoadStart?.(next);
      }}
      onLoadProgress={({ nativeEvent }) => nativeEvent.progress > HAS_BEGUN && noteAnswer()}
      onLoadEnd={({ nativeEvent }) => {
        noteAnswer();
        hasLoaded.current = true;
        // A step in a page's history also ends here, while the next page may be on its way.
        isNamedEarly.current = Platform.OS === 'ios' && nativeEvent.loading;
        onLoadEnd?.(nativeEvent.url);
      }}
      onError={(event) => {
        if (!isAppLink(event.nativeEvent.url)) return onError?.();
        // The former page comes back, so nothing has to cover the view.
        event.preventDefault();
      }}
      onHttpError={({ nativeEvent }) => nativeEvent.statusCode >= 500 && onError?.()}
      onNavigationStateChange={(state) => {
        // iOS names the next page while this one is still there. One of others goes by its name until it has gone.
        const isStillThere = isNamedEarly.current && isForeignPage(shownUrl.current);
        if (isAppLink(state.url) || (isStillThere && !isForeignPage(state.url))) return;
        shownUrl.current = state.url;
        onNavigationStateChange?.(state);
      }}
    />
  );
}

const styles = StyleSheet.create({ blank: { backgroundColor: Colors.base.white } });
