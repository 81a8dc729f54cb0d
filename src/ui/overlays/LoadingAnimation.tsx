import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { AnimationClip } from '@/platform/animationClip';

import { LoadingSpinner } from './LoadingSpinner';

export type LoadingStatus = 'loading' | 'success' | 'fail';
type Clips = typeof import('./loadingClips').loadingClips;

/** How long the clip of a result takes. */
export const RESULT_DURATION = 700;

export function LoadingAnimation({ status = 'loading' }: { status?: LoadingStatus }) {
  const [clips, setClips] = useState<Clips>();
  const [progress] = useState(() => new Animated.Value(0));
  const isResult = status !== 'loading';

  useEffect(() => {
    import('./loadingClips').then(
      ({ loadingClips }) => setClips(loadingClips),
      () => undefined, // Offline: the plain ring stays.
    );
  }, []);

  useEffect(() => {
    if (!isResult) return;
    Animated.timing(progress, {
      toValue: 1,
      duration: RESULT_DURATION,
      easing: Easing.linear,
      useNativeDriver: !isWeb,
    }).start();
  }, [isResult, status, progress]);

  // Looks like the clip that takes its place. The layer around it has the name.
  const ring = (
    <View style={styles.disc}>
      <LoadingSpinner label="" size={67} />
    </View>
  );
  if (!clips) return ring;
  return (
    <AnimationClip
      clip={clips[status]}
      width={100}
      loop={!isResult}
      autoPlay={!isResult}
      progress={isResult ? progress : undefined}
      placeholder={ring}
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
