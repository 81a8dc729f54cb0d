import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { AnimationClip } from '@/ui/pictures/AnimationClip';

import { LoadingRing } from './LoadingRing';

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

  // The layer around it has the name.
  const ring = <LoadingRing label="" size="large" isOnDark style={styles.ring} />;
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

const styles = StyleSheet.create({ ring: { width: 100, height: 100 } });
