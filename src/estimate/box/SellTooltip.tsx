import { useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { useTimers } from '@/core/useTimers';
import { Typography } from '@/ui/text/Typography';

/** Milliseconds. */
const VISIBLE_DURATION = 2500;
/** Milliseconds. */
const FADE_DURATION = 1000;

/** Fades the tooltip out some seconds after `startFadeOutTimer`, and then removes it for the rest of the visit. */
export function useSellTooltipFadeOut() {
  const [opacity] = useState(() => new Animated.Value(1));
  const [isRemoved, setIsRemoved] = useState(false);
  const timers = useTimers({ fade: VISIBLE_DURATION });

  /** Fades the tooltip out after `VISIBLE_DURATION`. A second call starts the countdown again. */
  function startFadeOutTimer(): void {
    timers.set('fade', () => {
      const fade = Animated.timing(opacity, { toValue: 0, duration: FADE_DURATION, useNativeDriver: !isWeb });
      fade.start(({ finished }) => {
        if (finished) setIsRemoved(true);
      });
    });
  }

  /** Makes a half-faded tooltip opaque again, and starts the timer. A removed tooltip stays removed. */
  function restartFadeOut(): void {
    opacity.setValue(1);
    startFadeOutTimer();
  }

  return { opacity, isRemoved, startFadeOutTimer, restartFadeOut };
}

/** Advertises the sale of the user's own car. Points at the left one of the two buttons at the bottom of the screen. */
export const SellTooltip = ({ opacity }: { opacity: Animated.Value }) => (
  <View style={styles.overlay}>
    <Animated.View style={[styles.bubble, { opacity }]}>
      <View style={styles.tip} />
      <Typography.L12 color={Colors.base.white}>
        🚘 딜러 만남과 부당감가 없는 1DAY 차량 판매 🤑
      </Typography.L12>
    </Animated.View>
  </View>
);

const styles = StyleSheet.create({
  overlay: { zIndex: 1 },
  bubble: {
    position: 'absolute',
    left: 16,
    marginRight: 16,
    bottom: 2,
    paddingHorizontal: 12,
    paddingVertical: 9,
    borderRadius: 6,
    backgroundColor: Colors.base.black,
    pointerEvents: 'none',
  },
  tip: {
    position: 'absolute',
    left: 64,
    bottom: -5,
    width: 10,
    height: 10,
    backgroundColor: Colors.base.black,
    transform: [{ rotate: '45deg' }],
  },
});
