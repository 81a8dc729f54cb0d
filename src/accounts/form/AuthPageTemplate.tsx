import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { KeyboardAvoider } from '@/ui/keyboard/KeyboardAvoider';

type Props = {
  /** If true, the page bounces when the user drags it, even if all of it fits on the screen. */
  isScrollEnabled?: boolean;
  isDisablePadding?: boolean;
  isShowBorderTop?: boolean;
  children: ReactNode;
};

/** The layout of all pages for accounts: login, sign-up, recovery and account edit. */
export function AuthPageTemplate({
  isScrollEnabled = false,
  isDisablePadding = false,
  isShowBorderTop = false,
  children,
}: Props) {
  return (
    <KeyboardAvoider
      // Don't turn scrolling off if `isScrollEnabled` is false. With an open keyboard or a large font, even a
      // short page may not fit on the screen.
      alwaysBounceVertical={isScrollEnabled}
      showsVerticalScrollIndicator={false}
      style={[styles.page, isShowBorderTop && styles.borderTop]}
      contentContainerStyle={[styles.content, !isDisablePadding && styles.inset]}
    >
      {children}
    </KeyboardAvoider>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.base.white },
  borderTop: { borderTopWidth: 1, borderTopColor: Colors.base.grey300 },
  content: { flexGrow: 1 },
  inset: { padding: 20 },
});
