import { use, type ComponentProps, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { Colors } from '@/core/theme';

import { ModalLayer } from './ModalLayer';

/** A modal that covers the whole screen with a white page. */
export const FullScreenModal = ({ children, ...layer }: ComponentProps<typeof ModalLayer>) => (
  <ModalLayer {...layer}>
    <SafeAreaPage>{children}</SafeAreaPage>
  </ModalLayer>
);

/** The white page. Its padding keeps the content away from the status bar, and from the lower edge of the screen. */
function SafeAreaPage({ children }: { children: ReactNode }) {
  const insets = use(SafeAreaInsetsContext);
  return (
    <View style={[styles.page, { paddingTop: insets?.top, paddingBottom: insets?.bottom }]}>{children}</View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignSelf: 'stretch', backgroundColor: Colors.base.white },
});
