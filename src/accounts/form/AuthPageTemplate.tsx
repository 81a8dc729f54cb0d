import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { KeyboardAvoider } from '@/ui/keyboard/KeyboardAvoider';

type Props = {
  isScrollEnabled?: boolean;
  isDisablePadding?: boolean;
  isShowBorderTop?: boolean;
  children: ReactNode;
};

/** The frame of every page about accounts. A tap reaches its control also while the keyboard is up. */
export function AuthPageTemplate({
  isScrollEnabled = false,
  isDisablePadding = false,
  isShowBorderTop = false,
  children,
}: Props) {
  return (
    <KeyboardAvoider
      // A browser's window may be lower than any phone, or enlarged.
      scrollEnabled={isScrollEnabled || isWeb}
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
