import { use, type Ref } from 'react';
import { StyleSheet, View, type ViewInstance, type ViewProps } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { IsAboveKeyboardContext } from '@/ui/keyboard/IsAboveKeyboardContext';
import { useKeyboardOverlap } from '@/ui/keyboard/keyboard';

export type LayerAreaProps = ViewProps & {
  ref: Ref<ViewInstance>;
  /** Used only in browsers: see `LayerArea.web.tsx`. */
  isModal?: boolean;
};

/** The area in which an overlay is shown: the whole window, or the part of it above the open keyboard. */
export function LayerArea({ isModal: _, style, children, ...viewProps }: LayerAreaProps) {
  const insets = use(SafeAreaInsetsContext);
  const keyboardOverlap = useKeyboardOverlap();
  const bottomInset = insets?.bottom ?? 0;
  const isKeyboardOpen = keyboardOverlap > 0;
  return (
    <View
      {...viewProps}
      collapsable={false}
      pointerEvents="box-none"
      style={[StyleSheet.absoluteFill, isKeyboardOpen && { bottom: keyboardOverlap + bottomInset }, style]}
    >
      {/* The keyboard covers the lower safe area. So the content needs no space for that area. */}
      <SafeAreaInsetsContext value={isKeyboardOpen && insets ? { ...insets, bottom: 0 } : insets}>
        <IsAboveKeyboardContext value>{children}</IsAboveKeyboardContext>
      </SafeAreaInsetsContext>
    </View>
  );
}
