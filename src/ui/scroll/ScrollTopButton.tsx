/*
 * One animated offset controls both the position and the opacity of a round button, so the two
 * can't get out of step. A change of `isShown` starts an animation of that offset. The button
 * stays mounted while it is hidden, so touches, the Tab key and screen readers are each shut out
 * separately.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, Pressable, StyleSheet } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';

/** The hidden button lies this many points lower than the visible one. */
const HIDDEN_OFFSET = 100;

type Props = { isShown: boolean; bottom: number; onPress: () => void };

/** A round button that scrolls a long page to its top. `ScrollToTopScrollView` already contains one. */
export function ScrollTopButton({ isShown, bottom, onPress }: Props) {
  // The state only holds this value, so that every render uses the same one.
  const [offset] = useState(() => new Animated.Value(HIDDEN_OFFSET));

  useEffect(() => {
    // A new animation replaces a running one on the same value. If `isShown` changes midway, the
    // button turns back from where it is.
    Animated.timing(offset, {
      toValue: isShown ? 0 : HIDDEN_OFFSET,
      duration: 100,
      easing: Easing.linear,
      useNativeDriver: !isWeb,
    }).start();
  }, [isShown, offset]);

  // Halfway, at offset 50, the opacity is 0.5.
  const opacity = offset.interpolate({ inputRange: [0, HIDDEN_OFFSET], outputRange: [1, 0] });
  return (
    <Animated.View
      style={[styles.container, { bottom, opacity, transform: [{ translateY: offset }] }]}
      aria-hidden={!isShown}
      pointerEvents={isShown ? 'auto' : 'none'}
    >
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="맨 위로"
        tabIndex={isShown ? 0 : -1}
        style={styles.button}
        onPress={onPress}
      >
        <Icon name="to_top" color={Colors.base.black} />
      </Pressable>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  container: { position: 'absolute', right: 20 },
  button: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: Colors.base.white,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.2)',
  },
});
