import { useEffect, useState } from 'react';
import { Animated, Pressable, StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { device } from '@/platform/device';
import { hitSlop10 } from '@/ui/buttons/hitSlop';

/** How far the knob moves, in points. */
const KNOB_TRAVEL = 18;

const SPRING = {
  mass: 0.7,
  damping: 15,
  stiffness: 180,
  overshootClamping: false,
  restSpeedThreshold: 0.001,
  restDisplacementThreshold: 0.001,
  // The background colour depends on this animation, too, and the native driver can't animate colours.
  useNativeDriver: false,
};

type Props = {
  value: boolean;
  accessibilityLabel: string;
  /** True while the change is being sent. The switch can't be pressed then. */
  isBusy?: boolean;
  /** Called with the new value. The switch moves only when the parent changes `value`. */
  handleOnPress: (value: boolean) => void;
};

/** A switch for a setting that is on or off. */
export function ToggleSwitch({ value, accessibilityLabel, isBusy = false, handleOnPress }: Props) {
  const [knobOffset] = useState(() => new Animated.Value(value ? KNOB_TRAVEL : 0));
  useEffect(() => {
    const motion = Animated.spring(knobOffset, { ...SPRING, toValue: value ? KNOB_TRAVEL : 0 });
    motion.start();
    return () => motion.stop();
  }, [knobOffset, value]);

  function toggle(): void {
    handleOnPress(!value);
    device.vibrateBriefly();
  }

  const backgroundColor = knobOffset.interpolate({
    inputRange: [0, KNOB_TRAVEL],
    outputRange: [Colors.base.grey300, Colors.primary.red_kavrin],
    extrapolate: 'clamp',
  });
  return (
    <Pressable
      role="switch"
      aria-checked={value}
      aria-label={accessibilityLabel}
      aria-busy={isBusy}
      disabled={isBusy}
      hitSlop={hitSlop10}
      onPress={toggle}
    >
      <Animated.View style={[styles.track, { backgroundColor }, isBusy && styles.busy]}>
        <Animated.View style={[styles.knob, { transform: [{ translateX: knobOffset }] }]} />
      </Animated.View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  track: { width: 46, padding: 2, borderRadius: 14 },
  busy: { opacity: 0.5 },
  knob: { width: 24, height: 24, borderRadius: 12, backgroundColor: Colors.base.white },
});
