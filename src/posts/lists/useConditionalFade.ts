import { useEffect, useState } from 'react';
import { Animated } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

/** An opacity that follows the condition, starting from 0. */
export function useConditionalFade({ condition = false, fadeInDuration = 300, fadeOutDuration = 200 } = {}) {
  const [opacity] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const fade = Animated.timing(opacity, {
      toValue: condition ? 1 : 0,
      duration: condition ? fadeInDuration : fadeOutDuration,
      useNativeDriver: !isWeb,
    });
    fade.start();
    return () => fade.stop();
  }, [condition, fadeInDuration, fadeOutDuration, opacity]);
  return opacity;
}
