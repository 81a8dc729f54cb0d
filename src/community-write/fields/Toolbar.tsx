import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { autoHeight, useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

export const TOOLBAR_HEIGHT = 52;

/** The bar at the bottom of the write screens. */
export const Toolbar = ({ children }: { children: ReactNode }) => (
  <View style={[styles.bar, useIsNarrow() && [wrapped, autoHeight]]}>{children}</View>
);

export const ToolbarButton = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <EventButton hitSlop={hitSlop10} onPress={() => onPress()}>
    <Typography.H14 color={Colors.base.grey800}>{text}</Typography.H14>
  </EventButton>
);

const styles = StyleSheet.create({
  bar: {
    height: TOOLBAR_HEIGHT,
    paddingHorizontal: 20,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    backgroundColor: Colors.base.grey100,
  },
});
