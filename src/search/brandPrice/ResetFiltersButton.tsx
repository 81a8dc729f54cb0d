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
const STILL = { uri: `${DEFAULT_IMAGE_URL}v7/search/reload.png` };
const TURN_DURATION = (reloadClip.op / reloadClip.fr) * 1000;

/** On phones its arrow turns once for each tap. */
export function ResetFiltersButton({ onPress }: { onPress: () => void }) {
  const [progress] = useState(() => new Animated.Value(0));

  function press(): void {
    if (!isWeb) {
      progress.setValue(0);
      Animated.timing(progress, {
        toValue: 1,
        duration: TURN_DURATION,
        easing: Easing.linear,
        useNativeDriver: false,
      }).start();
    }
    onPress();
  }

  return (
    <EventButton aria-label="필터 되돌리기" hitSlop={hitSlop10} onPress={press}>
      {isWeb ? (
        <CachedImage source={STILL} style={styles.still} />
      ) : (
        <AnimationClip clip={reloadClip} width={SIZE} progress={progress} />
      )}
    </EventButton>
  );
}

const styles = StyleSheet.create({ still: { width: SIZE, height: SIZE } });
