import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { useKeyboardHeightOn } from '@/ui/keyboard/keyboard';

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
  // Android lays its keyboard over the page. A scroll view that ends above it keeps the focused field in sight.
  const marginBottom = useKeyboardHeightOn('android');
  return (
    <ScrollView
      scrollEnabled={isScrollEnabled}
      showsVerticalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      automaticallyAdjustKeyboardInsets={isScrollEnabled}
      style={[styles.page, isScrollEnabled && { marginBottom }, isShowBorderTop && styles.borderTop]}
      contentContainerStyle={[styles.content, !isDisablePadding && styles.inset]}
    >
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.base.white },
  borderTop: { borderTopWidth: 1, borderTopColor: Colors.base.grey300 },
  content: { flexGrow: 1 },
  inset: { padding: 20 },
});
