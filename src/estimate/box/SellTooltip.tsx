import { useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { useTimers } from '@/core/useTimers';
import { Typography } from '@/ui/text/Typography';

const SHOWN_FOR = 2500;
const FADE = 1000;

/** Once it has faded, the tooltip stays away for the rest of the visit. */
export function useSellTooltip() {
  const [opacity] = useState(() => new Animated.Value(1));
  const [isRemoved, setRemoved] = useState(false);
  const timers = useTimers({ fade: SHOWN_FOR });

  function startFadeOutTimer(): void {
    timers.set('fade', () => {
      const fade = Animated.timing(opacity, { toValue: 0, duration: FADE, useNativeDriver: !isWeb });
      fade.start(({ finished }) => finished && setRemoved(true));
    });
  }

  function showAgain(): void {
    opacity.setValue(1);
    startFadeOutTimer();
  }

  return { opacity, isRemoved, startFadeOutTimer, showAgain };
}

/** Stands on the floating buttons, without room of its own, and points at the left one. */
export const SellTooltip = ({ opacity }: { opacity: Animated.Value }) => (
  <View style={styles.place}>
    <Animated.View style={[styles.bubble, { opacity }]}>
      <View style={styles.tip} />
      <Typography.L12 color={Colors.base.white}>
        🚘 딜러 만남과 부당감가 없는 1DAY 차량 판매 🤑
      </Typography.L12>
    </Animated.View>
  </View>
);

const styles = StyleSheet.create({
  place: { zIndex: 1 },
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
