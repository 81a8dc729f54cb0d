import { use, type ReactNode, type Ref } from 'react';
import {
  Platform,
  ScrollView,
  StyleSheet,
  View,
  type ScrollViewInstance,
  type ScrollViewProps,
} from 'react-native';

import { IsAboveKeyboardContext } from './IsAboveKeyboardContext';
import { useKeyboardOverlap } from './keyboard';

type Props = ScrollViewProps & {
  ref?: Ref<ScrollViewInstance>;
  /** Stands under the scrolling part, and rides on the keyboard. */
  bar?: ReactNode;
};

/**
 * The scrolling part of a screen with fields, down to the screen's end. Both systems lay the keyboard over the
 * app: Android does not shrink a window that is drawn from edge to edge. Browsers make room by themselves.
 */
export function KeyboardAvoider({ bar, ...scroll }: Props) {
  const overlap = useKeyboardOverlap();
  const scrolls = scroll.scrollEnabled !== false;
  // Without a bar iOS does it better: its scroll view also brings the caret of a long text into sight.
  // In a sheet it would count the keyboard again: it looks before the sheet has moved.
  const isAbove = use(IsAboveKeyboardContext);
  const usesInsets = Platform.OS === 'ios' && scrolls && !bar && !isAbove;
  return (
    <View style={[styles.fill, scrolls && !usesInsets && { paddingBottom: overlap }]}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        automaticallyAdjustKeyboardInsets={usesInsets}
        {...scroll}
      />
      {bar}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
