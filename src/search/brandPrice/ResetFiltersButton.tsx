import { useState } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';

import reloadClip from '@/Assets/Clips/reload.json';
import { DEFAULT_IMAGE_URL } from '@/core/config/constants';
import { isWeb } from '@/core/config/platformFlags';
import { AnimationClip } from '@/platform/animationClip';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { CachedImage } from '@/ui/pictures/images';

const SIZE = 24;
const PICTURE = { uri: `${DEFAULT_IMAGE_URL}v7/search/reload.png` };
const TURN_MILLISECONDS = (reloadClip.op / reloadClip.fr) * 1000;

/** The button that resets the filters. In the Android and iOS apps, the arrow on it turns once with each tap. */
export function ResetFiltersButton({ onPress }: { onPress: () => void }) {
  const [progress] = useState(() => new Animated.Value(0));

  function spinArrowOnce(): void {
    progress.setValue(0);
    Animated.timing(progress, {
      toValue: 1,
      duration: TURN_MILLISECONDS,
      easing: Easing.linear,
      useNativeDriver: false,
    }).start();
  }

  function handlePress(): void {
    if (!isWeb) spinArrowOnce(); // In a browser, the arrow is a still picture.
    onPress();
  }

  return (
    <EventButton aria-label="필터 초기화" hitSlop={hitSlop10} onPress={handlePress}>
      {isWeb ? (
        <CachedImage source={PICTURE} style={styles.picture} />
      ) : (
        <AnimationClip clip={reloadClip} width={SIZE} progress={progress} />
      )}
    </EventButton>
  );
}

const styles = StyleSheet.create({ picture: { width: SIZE, height: SIZE } });
