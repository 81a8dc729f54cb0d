import { useImperativeHandle, useRef } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { WebView } from 'react-native-webview';

import { Colors } from '@/core/theme';
import { parseWebAddress } from '@/core/web/webAddress';

import type { HostedPageProps } from './hostedPage';
import { useAnswerTimeout } from './useAnswerTimeout';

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

export function HostedPage({
  url,
  title,
  headers,
  renderLoading,
  onMessage,
  onLoadStart,
  onLoadEnd,
  onError,
  onNavigationStateChange,
  ref,
  ...settings
}: HostedPageProps) {
  const view = useRef<WebView>(null);
  const shownUrl = useRef(url);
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
  }));

  return (
    <WebView
      {...settings}
      ref={view}
      accessibilityLabel={title}
      // The address as it was judged: the systems read "http://own.host\@other.host" in ways of their own.
      source={{ uri: parseWebAddress(url)?.href ?? 'about:blank', headers }}
      overScrollMode={settings.bounces === false ? 'never' : 'always'}
      startInLoadingState={Boolean(renderLoading)}
      // Left in the flow, it would share the height with the page.
      renderLoading={() => <View style={StyleSheet.absoluteFill}>{renderLoading?.()}</View>}
      // The web view's own notice is in English. The screens tell of a failure themselves.
      renderError={() => <View style={[StyleSheet.absoluteFill, styles.blank, settings.style]} />}
      onMessage={({ nativeEvent: { data, url: sender, canGoBack } }) =>
        onMessage?.({ text: data, url: addressOf(sender), canGoBack })
      }
      onLoadStart={({ nativeEvent }) => onLoadStart?.(nativeEvent.url)}
      onLoadProgress={({ nativeEvent }) => nativeEvent.progress > HAS_BEGUN && noteAnswer()}
      onLoadEnd={({ nativeEvent }) => {
        noteAnswer();
        onLoadEnd?.(nativeEvent.url);
      }}
      onError={onError}
      onHttpError={({ nativeEvent }) => nativeEvent.statusCode >= 500 && onError?.()}
      onNavigationStateChange={(state) => {
        shownUrl.current = state.url;
        onNavigationStateChange?.(state);
      }}
    />
  );
}

const styles = StyleSheet.create({ blank: { backgroundColor: Colors.base.white } });
