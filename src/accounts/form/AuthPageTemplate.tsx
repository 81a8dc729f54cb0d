import { useEffect, useState, type ReactNode } from 'react';
import { Keyboard, Platform, ScrollView, StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';

type Props = {
  isScrollEnabled?: boolean;
  isDisablePadding?: boolean;
  isShowBorderTop?: boolean;
  children: ReactNode;
};

/** Android lays its keyboard over the page. A scroll view that ends above it keeps the focused field in sight. */
function useCoveredHeight(): number {
  const [height, setHeight] = useState(0);
  useEffect(() => {
    if (Platform.OS !== 'android') return;
    const listeners = [
      Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) => setHeight(endCoordinates.height)),
      Keyboard.addListener('keyboardDidHide', () => setHeight(0)),
    ];
    return () => listeners.forEach((listener) => listener.remove());
  }, []);
  return height;
}

/** The frame of every page about accounts. A tap reaches its control also while the keyboard is up. */
export function AuthPageTemplate({
  isScrollEnabled = false,
  isDisablePadding = false,
  isShowBorderTop = false,
  children,
}: Props) {
  const marginBottom = useCoveredHeight();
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
