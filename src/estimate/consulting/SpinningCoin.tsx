import { useEffect, useState } from 'react';
import { AccessibilityInfo, Animated, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

const SIZE = 37;
const FRAME_COUNT = 12;

/** An animated coin. All frames are side by side in one image, which moves behind a window of the size of one frame. */
export function SpinningCoin({ style }: { style: StyleProp<ViewStyle> }) {
  const [translateX] = useState(() => new Animated.Value(0));

  useEffect(() => {
    const spin = Animated.loop(
      Animated.timing(translateX, {
        toValue: -SIZE * FRAME_COUNT,
        duration: 1200,
        // Moves in steps of one frame.
        easing: (time) => Math.min(Math.floor(time * FRAME_COUNT), FRAME_COUNT - 1) / FRAME_COUNT,
        // With the native driver, the image would not jump from frame to frame, but slide.
        useNativeDriver: false,
        isInteraction: false,
      }),
    );
    spin.start();
    void AccessibilityInfo.isReduceMotionEnabled().then((isMotionReduced) => {
      if (isMotionReduced) spin.stop();
    });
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
  strip: { width: SIZE * FRAME_COUNT, height: SIZE },
});
