import LottieView from 'lottie-react-native';
import { useEffect, useState } from 'react';
import { AccessibilityInfo, Animated } from 'react-native';

import type { AnimationClipProps } from './animationClip';

const AnimatedLottieView = Animated.createAnimatedComponent(LottieView);

export function AnimationClip({ clip, width, loop = false, autoPlay = false, progress }: AnimationClipProps) {
  const [isStill, setIsStill] = useState(false);

  useEffect(() => {
    void AccessibilityInfo.isReduceMotionEnabled().then(setIsStill);
  }, []);

  return (
    <AnimatedLottieView
      // Whether it plays, and what, is decided when the view is created.
      key={`${clip.nm} ${isStill}`}
      source={clip as never}
      loop={loop}
      autoPlay={autoPlay && !isStill}
      progress={isStill ? 1 : progress}
      style={{ width, height: (width * clip.h) / clip.w }}
    />
  );
}
