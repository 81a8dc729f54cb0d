import { WebView } from 'react-native-webview';

import type { InlinePageProps } from './inlinePage';
import { usePageRestarts } from './usePageRestarts';

/**
 * Shows an HTML document that is part of the app. If the system ends the page's process, a new web view shows it again.
 */
export function InlinePage({ html, title }: InlinePageProps) {
  const { page, restart } = usePageRestarts();
  if (page.isWaiting) return null;
  return (
    <WebView
      key={page.key}
      accessibilityLabel={title}
      source={{ html }}
      originWhitelist={['about:*']}
      javaScriptEnabled={false}
      onContentProcessDidTerminate={() => restart()}
      onRenderProcessGone={() => restart()}
    />
  );
}
