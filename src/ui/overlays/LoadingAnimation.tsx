import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { AnimationClip } from '@/platform/animationClip';

import { LoadingSpinner } from './LoadingSpinner';

export type LoadingStatus = 'loading' | 'success' | 'fail';
type Clips = typeof import('./loadingClips').loadingClips;

/** How many milliseconds the animation for `success` or `fail` takes. */
export const RESULT_DURATION = 700;

/** An animation that runs in a loop while something loads. The clip for `success` or `fail` is played once. */
export function LoadingAnimation({ status = 'loading' }: { status?: LoadingStatus }) {
  const [clips, setClips] = useState<Clips>();
  const [progress] = useState(() => new Animated.Value(0));
  const isResult = status !== 'loading';

  useEffect(() => {
    import('./loadingClips').then(
      ({ loadingClips }) => setClips(loadingClips),
      () => undefined, // If the clips can't be loaded, for example offline, the spinner stays.
    );
  }, []);

  // Plays the clip of the result.
  useEffect(() => {
    if (!isResult) return;
    Animated.timing(progress, {
      toValue: 1,
      duration: RESULT_DURATION,
      easing: Easing.linear,
      useNativeDriver: !isWeb,
    }).start();
  }, [isResult, status, progress]);

  // Shown until the clips are loaded. It needs no label for screen readers, because `LoadingBackdrop` has one.
  const spinner = (
    <View style={styles.disc}>
      <LoadingSpinner label="" size={67} />
    </View>
  );
  if (!clips) return spinner;
  return (
    <AnimationClip
      clip={clips[status]}
      width={100}
      loop={!isResult}
      autoPlay={!isResult}
      progress={isResult ? progress : undefined}
      placeholder={spinner}
    />
  );
}

const styles = StyleSheet.create({
  disc: {
    width: 92,
    height: 92,
    margin: 4,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 46,
    backgroundColor: Colors.base.white,
  },
});
