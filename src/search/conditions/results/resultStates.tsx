/*
 * Holds what a result screen shows apart from the cars: a message for zero models, a button that
 * repeats a search, and an overlay for a running search. None of them knows about the search
 * itself. The parent decides which one is mounted, and mounting the overlay starts its fade.
 */
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { RetryButton } from '@/ui/buttons/RetryButton';
import { Icon } from '@/ui/icons/Icon';
import { LoadingSpinner } from '@/ui/overlays/LoadingSpinner';
import { Typography } from '@/ui/text/Typography';

export const NoModelsMessage = () => (
  <View style={styles.centre}>
    <Icon name="car" size={56} color={Colors.base.grey350} />
    <Typography.P14 color={Colors.base.grey600}>0개의 모델이 검색되었습니다.</Typography.P14>
  </View>
);

export const SearchRetry = ({ onPress }: { onPress: () => void }) => (
  <View style={styles.centre}>
    <RetryButton label="다시 검색" onPress={onPress} />
  </View>
);

/** Covers the old results during a search. A fast search ends before the overlay appears, so that nothing flickers. */
export function SearchProgressOverlay() {
  // The initializer runs only on the first render, so later renders keep the same animated value.
  const [opacity] = useState(() => new Animated.Value(0));
  useEffect(() => {
    // The overlay is fully visible after 500 ms: 300 ms of delay and 200 ms of fading.
    const fadeIn = Animated.timing(opacity, {
      toValue: 1,
      delay: 300,
      duration: 200,
      useNativeDriver: !isWeb,
    });
    fadeIn.start();
    return () => fadeIn.stop();
  }, [opacity]);
  return (
    <Animated.View style={[StyleSheet.absoluteFill, styles.centre, styles.overlay, { opacity }]}>
      <LoadingSpinner label="검색 중" size="large" />
    </Animated.View>
  );
}

/**
 * The overlay lets touches through. Blocking the old results is therefore left to the parent.
 */
const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 8 },
  overlay: { backgroundColor: 'rgba(255, 255, 255, 0.7)', pointerEvents: 'none' },
});
