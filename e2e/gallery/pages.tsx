/*
 * Exhibits of page-level parts: the loading page in both themes, a header, and two popups. The
 * handlers passed to them do nothing, so the exhibits show looks rather than behaviour.
 */
import { StyleSheet, View } from 'react-native';

import { AppInstallPopup } from '@/integrations/pages/AppInstallPopup';
import { MembersOnlyPopup } from '@/integrations/pages/MembersOnlyPopup';
import { WebHeader } from '@/integrations/pages/WebHeader';
import { WebLoading } from '@/integrations/pages/WebLoading';
import { LayoutContext, type LayoutTheme } from '@/ui/layout/LayoutContext';

import type { Exhibit } from './exhibit';

const doNothing = () => undefined;

/**
 * The provider fixes the theme for what it wraps, so the two loading exhibits differ in nothing
 * else.
 */
const renderPageLoading = (theme: LayoutTheme) => (
  <LayoutContext value={{ theme, changeTheme: doNothing }}>
    <View style={styles.page}>
      <WebLoading />
    </View>
  </LayoutContext>
);

export const pages: Exhibit[] = [
  { name: 'page-loading-light', render: () => renderPageLoading('light') },
  { name: 'page-loading-dark', render: () => renderPageLoading('dark') },
  {
    name: 'page-header',
    // The title says of itself that its end can't be seen: this covers overflowing text.
    render: () => (
      <WebHeader
        title="아주 긴 제목을 가진 카브린 이벤트 페이지입니다, 끝까지 보이지 않아요"
        browserNavState={{ canGoBack: false }}
        handleBrowserBack={doNothing}
      />
    ),
  },
  {
    name: 'page-popups',
    render: () => (
      <View style={styles.popups}>
        <MembersOnlyPopup handleLeftPress={doNothing} />
        <AppInstallPopup location="benefitBanner" handleLeftPress={doNothing} />
      </View>
    ),
  },
];

/**
 * Declared after its users, which works because they read it only when an exhibit renders.
 */
const styles = StyleSheet.create({
  page: { height: 160 },
  popups: { width: 288, gap: 16, padding: 8, backgroundColor: '#888' },
});
