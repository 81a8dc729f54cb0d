import { WebView } from 'react-native-webview';

import type { InlinePageProps } from './inlinePage';
import { usePageRestarts } from './usePageRestarts';

export function InlinePage({ html, title }: InlinePageProps) {
  const { run, restart } = usePageRestarts();
  if (run.isWaiting) return null;
  return (
    <WebView
      key={run.number}
      accessibilityLabel={title}
      source={{ html }}
      originWhitelist={['about:*']}
      javaScriptEnabled={false}
      onContentProcessDidTerminate={() => restart()}
      onRenderProcessGone={() => restart()}
    />
  );
}
