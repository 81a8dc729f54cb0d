import { useEffect, useState } from 'react';
import { Animated } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

/** Returns an animated opacity. It fades to 1 while `condition` is true, and to 0 while it is false. */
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
