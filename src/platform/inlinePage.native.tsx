import { WebView } from 'react-native-webview';

import type { InlinePageProps } from './inlinePage';

export const InlinePage = ({ html, title }: InlinePageProps) => (
  <WebView
    accessibilityLabel={title}
    source={{ html }}
    originWhitelist={['about:*']}
    javaScriptEnabled={false}
  />
);
