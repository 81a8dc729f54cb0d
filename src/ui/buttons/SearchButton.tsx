/*
 * Pins a pressable search icon to the upper right of the surrounding view and leaves the search
 * itself to `onPress`.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';

import { EventButton } from './EventButton';
import { hitSlop20 } from './hitSlop';

const SearchIconWrapper = ({ children }: { children: ReactNode }) => (
  <View style={styles.wrapper}>{children}</View>
);

/** A search icon at the right end of a top bar. */
export function SearchButton({ onPress }: { onPress?: () => void }) {
  // The icon has no text, so the accessibility label is what a screen reader announces.
  return (
    <SearchIconWrapper>
      <EventButton accessibilityLabel="검색" hitSlop={hitSlop20} onPress={onPress}>
        <Icon name="search" color={Colors.base.black} />
      </EventButton>
    </SearchIconWrapper>
  );
}

/**
 * The absolute position takes the icon out of the layout, so it doesn't push the bar's other
 * content aside.
 */
const styles = StyleSheet.create({
  wrapper: { position: 'absolute', top: 13, right: 24, zIndex: 1 },
});
