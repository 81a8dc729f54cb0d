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

/** A scroll view for a screen with inputs. It ends above the on-screen keyboard. */
export function KeyboardAvoider({ bar, ...scrollViewProps }: Props) {
  const keyboardOverlap = useKeyboardOverlap();
  const isScrollable = scrollViewProps.scrollEnabled !== false;
  const isInSheet = use(IsAboveKeyboardContext);
  // On iOS, the scroll view can avoid the keyboard by itself, and then also scrolls to the cursor in a long text. But
  // this doesn't move `bar`, and adds too much space in a sheet.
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
