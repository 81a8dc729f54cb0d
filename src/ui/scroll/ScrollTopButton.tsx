import { useEffect, useState } from 'react';
import { Animated, Easing, Pressable, StyleSheet } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';

/** How far below its place the hidden button waits. */
const HIDDEN_SHIFT = 100;

type Props = { isShown: boolean; bottom: number; onPress: () => void };

/** The round button that slides in at the lower right of a long page. */
export function ScrollTopButton({ isShown, bottom, onPress }: Props) {
  const [shift] = useState(() => new Animated.Value(HIDDEN_SHIFT));

  useEffect(() => {
    Animated.timing(shift, {
      toValue: isShown ? 0 : HIDDEN_SHIFT,
      duration: 100,
      easing: Easing.linear,
      useNativeDriver: !isWeb,
    }).start();
  }, [isShown, shift]);

  const opacity = shift.interpolate({ inputRange: [0, HIDDEN_SHIFT], outputRange: [1, 0] });
  return (
    <Animated.View
      style={[styles.place, { bottom, opacity, transform: [{ translateY: shift }] }]}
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
  place: { position: 'absolute', right: 20 },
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
