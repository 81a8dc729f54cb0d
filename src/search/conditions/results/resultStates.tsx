import { useEffect, useState } from 'react';
import { ActivityIndicator, Animated, StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

export const NoModels = () => (
  <View style={styles.centre}>
    <Icon name="car" size={56} color={Colors.base.grey350} />
    <Typography.P14 color={Colors.base.grey600}>0개의 모델이 검색되었습니다.</Typography.P14>
  </View>
);

/** Stands in the place of the list after a failed search. */
export const SearchAgain = ({ onPress }: { onPress: () => void }) => (
  <View style={styles.centre}>
    <EventButton style={styles.again} onPress={onPress}>
      <Icon name="reload" size={16} color={Colors.base.grey700} />
      <Typography.L13 isBold color={Colors.base.grey700}>
        다시 검색
      </Typography.L13>
    </EventButton>
  </View>
);

/** A veil over the former results. It waits a moment, so that a quick search does not flicker. */
export function SearchProgress() {
  const [opacity] = useState(() => new Animated.Value(0));
  useEffect(() => {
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
    <Animated.View style={[StyleSheet.absoluteFill, styles.centre, styles.veil, { opacity }]}>
      <ActivityIndicator aria-label="검색 중" size="large" color={Colors.primary.red_kavrin} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 8 },
  again: {
    height: 40,
    paddingHorizontal: 18,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: Colors.base.grey300,
  },
  veil: { backgroundColor: 'rgba(255, 255, 255, 0.7)', pointerEvents: 'none' },
});
