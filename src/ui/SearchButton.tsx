/*
 * Draws a search icon button at a fixed place in the top right corner of its parent.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';

import { EventButton } from './EventButton';
import { hitSlop20 } from './hitSlop';
import { Icon } from './Icon';

/** The magnifier over the right end of a bar. */
export function SearchButton({ onPress }: { onPress?: () => void }) {
  return (
    <View style={styles.searchIconWrapper}>
      <EventButton accessibilityLabel="검색" hitSlop={hitSlop20} onPress={onPress}>
        <Icon name="search" color={Colors.base.black} />
      </EventButton>
    </View>
  );
}

/**
 * `TopTabView` has a background with the same `zIndex` under this button. The button stays on top
 * because it is rendered later.
 */
const styles = StyleSheet.create({
  searchIconWrapper: { position: 'absolute', top: 13, right: 24, zIndex: 1 },
});
