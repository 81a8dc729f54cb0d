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
  /** A toolbar or an input below the scrolling part. It moves up with the keyboard. */
  bar?: ReactNode;
};

/**
 * A scroll view for a screen with inputs. It ends above the keyboard, which otherwise covers the lower part of the
 * screen on Android and iOS. Below the scroll view, the screen can't have any other content: pass that as `bar`.
 */
export function KeyboardAvoider({ bar, ...scrollViewProps }: Props) {
  const keyboardOverlap = useKeyboardOverlap();
  const isScrollable = scrollViewProps.scrollEnabled !== false;
  // The scroll view of iOS can avoid the keyboard itself, and then also scrolls to the cursor in a long text. But it
  // can't move the bar. In a sheet it would add too much space, because it measures before the sheet has moved up.
  const isInSheet = use(IsAboveKeyboardContext);
  const avoidsKeyboardItself = Platform.OS === 'ios' && isScrollable && !bar && !isInSheet;
  const needsPadding = isScrollable && !avoidsKeyboardItself;
  return (
    <View style={[styles.fill, needsPadding && { paddingBottom: keyboardOverlap }]}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        automaticallyAdjustKeyboardInsets={avoidsKeyboardItself}
        {...scrollViewProps}
      />
      {bar}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
