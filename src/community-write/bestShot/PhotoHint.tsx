/*
 * Shows the message about required photos in a bubble and fades it with one animation that starts
 * on mount. The bubble stays mounted at opacity 0 afterwards.
 */
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

import { TOOLBAR_HEIGHT } from '../fields/Toolbar';
import { PHOTO_REQUIRED_MESSAGE } from '../rules/submitRules';

/** A speech bubble above the photo button. It says that photos are required, and soon fades out. */
export function PhotoHint() {
  // The state initializer creates the animated value once, so later renders keep the same opacity.
  const [opacity] = useState(() => new Animated.Value(1));

  useEffect(() => {
    // The bubble is gone after 3.5 seconds: 2.5 of waiting and 1 of fading.
    const fade = Animated.timing(opacity, {
      toValue: 0,
      delay: 2500,
      duration: 1000,
      useNativeDriver: !isWeb,
    });
    fade.start();
    return () => fade.stop();
  }, [opacity]);

  return (
    <Animated.View style={[styles.bubble, { opacity }]}>
      <View style={styles.tip} />
      <Typography.L12 color={Colors.base.white}>{PHOTO_REQUIRED_MESSAGE}</Typography.L12>
    </Animated.View>
  );
}

/**
 * `pointerEvents: 'none'` lets touches pass through the bubble, even when it is invisible. The tip
 * is a square turned by 45 degrees, whose lower corner sticks out.
 */
const styles = StyleSheet.create({
  bubble: {
    position: 'absolute',
    left: 12,
    bottom: TOOLBAR_HEIGHT + 4,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: 4,
    backgroundColor: Colors.base.black,
    pointerEvents: 'none',
  },
  tip: {
    position: 'absolute',
    left: 15,
    bottom: -4,
    width: 10,
    height: 10,
    backgroundColor: Colors.base.black,
    transform: [{ rotate: '45deg' }],
  },
});
