import { use, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { KeyboardAvoider } from '@/posts/inputs/KeyboardAvoider';
import { useKeyboardHeightOn } from '@/ui/keyboard/keyboard';

const HEADER_HEIGHT = 52;

/** The screen under its header. It ends where the keyboard begins, so the composer at its end stays in sight. */
export function AboveKeyboard({ children }: { children: ReactNode }) {
  const top = (use(SafeAreaInsetsContext)?.top ?? 0) + HEADER_HEIGHT;
  const paddingBottom = useKeyboardHeightOn('android');
  return (
    <View style={[styles.fill, { paddingBottom }]}>
      <KeyboardAvoider behavior="padding" verticalOffset={top} style={styles.fill}>
        {children}
      </KeyboardAvoider>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
