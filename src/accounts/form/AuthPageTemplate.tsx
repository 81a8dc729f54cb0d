import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { KeyboardAvoider } from '@/ui/keyboard/KeyboardAvoider';

type Props = {
  /** Lets the page move under the finger even where all of it fits. */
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
      // Beside the keyboard or with large letters the shortest page is too high for a small phone.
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
