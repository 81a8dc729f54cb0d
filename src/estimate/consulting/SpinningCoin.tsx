import { useEffect, useState } from 'react';
import { AccessibilityInfo, Animated, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

const SIZE = 37;
const FRAMES = 12;

/** Plays a strip of frames behind a window of one. */
export function SpinningCoin({ style }: { style: StyleProp<ViewStyle> }) {
  const [translateX] = useState(() => new Animated.Value(0));

  useEffect(() => {
    const spin = Animated.loop(
      Animated.timing(translateX, {
        toValue: -SIZE * FRAMES,
        duration: 1200,
        easing: (time) => Math.min(Math.floor(time * FRAMES), FRAMES - 1) / FRAMES,
        // The native driver blends between the samples of an easing, which would show half frames.
        useNativeDriver: false,
        isInteraction: false,
      }),
    );
    spin.start();
    void AccessibilityInfo.isReduceMotionEnabled().then((isStill) => isStill && spin.stop());
    return () => spin.stop();
  }, [translateX]);

  return (
    <View style={[styles.window, style]}>
      <Animated.Image
        alt=""
        source={require('@/Assets/Images/ConsultingLanding/red_coin_ani_frames.png')}
        style={[styles.strip, { transform: [{ translateX }] }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  window: { width: SIZE, height: SIZE, overflow: 'hidden' },
  strip: { width: SIZE * FRAMES, height: SIZE },
});
