import { use, type Ref } from 'react';
import { StyleSheet, View, type ViewInstance, type ViewProps } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { IsAboveKeyboardContext } from '@/ui/keyboard/IsAboveKeyboardContext';
import { useKeyboardOverlap } from '@/ui/keyboard/keyboard';

export type LayerAreaProps = ViewProps & { ref: Ref<ViewInstance>; isModal?: boolean };

/** The whole window, the system's bars included, or what the keyboard leaves of it. */
export function LayerArea({ isModal: _, style, children, ...view }: LayerAreaProps) {
  const insets = use(SafeAreaInsetsContext);
  const overlap = useKeyboardOverlap();
  const bar = insets?.bottom ?? 0;
  const isLifted = overlap > 0;
  return (
    <View
      {...view}
      collapsable={false}
      pointerEvents="box-none"
      style={[StyleSheet.absoluteFill, isLifted && { bottom: overlap + bar }, style]}
    >
      <SafeAreaInsetsContext value={isLifted && insets ? { ...insets, bottom: 0 } : insets}>
        <IsAboveKeyboardContext value>{children}</IsAboveKeyboardContext>
      </SafeAreaInsetsContext>
    </View>
  );
}
