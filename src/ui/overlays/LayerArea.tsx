import { use, type Ref } from 'react';
import { StyleSheet, View, type ViewInstance, type ViewProps } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { IsAboveKeyboardContext } from '@/ui/keyboard/IsAboveKeyboardContext';
import { useKeyboardOverlap } from '@/ui/keyboard/keyboard';

export type LayerAreaProps = ViewProps & {
  ref: Ref<ViewInstance>;
  /** Makes a difference in browsers only. */
  isModal?: boolean;
};

/**
 * The area in which an overlay is shown: the whole window, with the system's bars. While the keyboard is open, the area
 * ends above the keyboard.
 */
export function LayerArea({ isModal: _, style, children, ...viewProps }: LayerAreaProps) {
  const insets = use(SafeAreaInsetsContext);
  const keyboardOverlap = useKeyboardOverlap();
  const systemBarHeight = insets?.bottom ?? 0;
  const isKeyboardOpen = keyboardOverlap > 0;
  return (
    <View
      {...viewProps}
      collapsable={false}
      pointerEvents="box-none"
      style={[
        StyleSheet.absoluteFill,
        isKeyboardOpen && { bottom: keyboardOverlap + systemBarHeight },
        style,
      ]}
    >
      {/* The keyboard covers the system's lower bar. The content needs no padding for that bar then. */}
      <SafeAreaInsetsContext value={isKeyboardOpen && insets ? { ...insets, bottom: 0 } : insets}>
        <IsAboveKeyboardContext value>{children}</IsAboveKeyboardContext>
      </SafeAreaInsetsContext>
    </View>
  );
}
