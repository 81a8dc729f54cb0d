import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { KeyboardAvoider } from '@/ui/keyboard/KeyboardAvoider';

type Props = {
  /** True if the page can be dragged and bounces back even when its content fits on the screen. */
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
      // `isScrollEnabled` only decides if a page bounces that fits on the screen. Every page can scroll, because on a
      // small phone the keyboard or a large font leaves too little room even for a short page.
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
