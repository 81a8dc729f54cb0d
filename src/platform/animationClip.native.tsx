import LottieView from 'lottie-react-native';
import { useEffect, useState } from 'react';
import { AccessibilityInfo, Animated } from 'react-native';

import type { AnimationClipProps } from './animationClip';

const AnimatedLottieView = Animated.createAnimatedComponent(LottieView);

/** Plays a Lottie animation. If the user prefers reduced motion, only the last frame is shown. */
export function AnimationClip({ clip, width, loop = false, autoPlay = false, progress }: AnimationClipProps) {
  const [prefersReducedMotion, setPrefersReducedMotion] = useState(false);

  useEffect(() => {
    void AccessibilityInfo.isReduceMotionEnabled().then(setPrefersReducedMotion);
  }, []);

  return (
    <AnimatedLottieView
      // The view only reads `source` and `autoPlay` when it is created. So after a change, the key creates a new view.
      key={`${clip.nm} ${prefersReducedMotion}`}
      source={clip as never}
      loop={loop}
      autoPlay={autoPlay && !prefersReducedMotion}
      progress={prefersReducedMotion ? 1 : progress}
      style={{ width, height: (width * clip.h) / clip.w }}
    />
  );
}
