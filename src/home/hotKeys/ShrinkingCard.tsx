import { useState, type ReactNode } from 'react';
import { Animated, Easing, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useTimers } from '@/core/useTimers';
import { EventButton } from '@/ui/buttons/EventButton';

import { cardStyle } from './hotKeyLayout';

/** How long the card takes to shrink, and to grow again. In milliseconds. */
const ANIMATION_DURATION = 100;

type Props = { style: StyleProp<ViewStyle>; onPress: () => void; children: ReactNode };

/** A white card that shrinks while it is pressed, and then grows again. */
export function ShrinkingCard({ style, onPress, children }: Props) {
  const [scale] = useState(() => new Animated.Value(1));
  // `onPress` is called with a delay: after the card has shrunk and grown again.
  const timers = useTimers({ press: 2 * ANIMATION_DURATION });

  const animateScaleTo = (toValue: number) =>
    Animated.timing(scale, {
      toValue,
      duration: ANIMATION_DURATION,
      easing: Easing.linear,
      useNativeDriver: !isWeb,
    }).start();

  const pressAfterAnimation = () => timers.set('press', onPress);

  return (
    <Animated.View style={[cardStyle, style, { transform: [{ scale }] }]}>
      <EventButton
        activeOpacity={1}
        style={styles.face}
        onPressIn={() => animateScaleTo(0.95)}
        onPressOut={() => animateScaleTo(1)}
        onPress={pressAfterAnimation}
      >
        {children}
      </EventButton>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  face: { flex: 1, overflow: 'hidden', borderRadius: cardStyle.borderRadius },
});
