import { use, type ReactNode } from 'react';
import { Modal, Platform, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { Colors } from '@/core/theme';

export type SheetWindowProps = {
  /** What screen readers call it. */
  label: string;
  isShow: boolean;
  /** The back key, the Escape key, and on iOS a swipe down. */
  onClose: () => void;
  children: ReactNode;
};

/** On a phone the system's own form sheet. */
export function SheetWindow({ label, isShow, onClose, children }: SheetWindowProps) {
  const insets = use(SafeAreaInsetsContext);
  // iOS begins the sheet below the status bar by itself.
  const paddingTop = Platform.OS === 'ios' ? 0 : insets?.top;
  return (
    <Modal
      visible={isShow}
      animationType="slide"
      presentationStyle="formSheet"
      allowSwipeDismissal
      statusBarTranslucent
      navigationBarTranslucent
      aria-label={label}
      onRequestClose={onClose}
    >
      <View style={[styles.window, { paddingTop, paddingBottom: insets?.bottom }]}>{children}</View>
    </Modal>
  );
}

const styles = StyleSheet.create({ window: { flex: 1, backgroundColor: Colors.base.white } });
