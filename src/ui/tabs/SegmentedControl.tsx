/*
 * Draws a row of equally wide tabs and a pill that slides behind the label of the selected one.
 * The parent owns the selection: a press only reports an index, and the pill and the label colours
 * change once the parent passes the new `currentIndex`. An effect then animates `position`, which
 * counts in tabs and is turned into a distance during rendering.
 */
import { useEffect, useState } from 'react';
import { Animated, Pressable, StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { Typography } from '@/ui/text/Typography';

import type { TabRoute } from './types';

/** The space between the red pill and the edges of its tab. */
const INSET = 6;

type Props = {
  routes: readonly TabRoute[];
  currentIndex: number;
  onIndexChange: (index: number) => void;
  /** The space between the bar and each side of the screen. */
  margin?: number;
};

/** A bar of tabs with the same width. A red pill marks the selected one. The parent renders the content of the tab. */
export function SegmentedControl({ routes, currentIndex, onIndexChange, margin = 0 }: Props) {
  // On a screen 390 wide with a margin of 15, three tabs get (390 - 30) / 3 = 120 each, and the
  // pill is 120 - 2 * 6 = 108 wide.
  const segmentWidth = (useScreenSize().width - 2 * margin) / routes.length;
  // Starts at the selected tab, so the pill doesn't slide in from the first tab on mounting.
  const [position] = useState(() => new Animated.Value(currentIndex));

  useEffect(() => {
    const slide = Animated.timing(position, {
      toValue: currentIndex,
      duration: 200,
      useNativeDriver: !isWeb,
    });
    slide.start();
    // A slide that is still running stops when another tab is selected, and the next slide starts
    // from where the pill is.
    return () => slide.stop();
  }, [position, currentIndex]);

  // Halfway between the tabs 1 and 2, 1.5 * 120 puts the pill 180 to the right. A new width moves
  // it without an animation.
  const translateX = Animated.multiply(position, segmentWidth);
  return (
    <View role="tablist" style={[styles.bar, { marginHorizontal: margin }]}>
      <Animated.View
        style={[styles.pill, { width: segmentWidth - 2 * INSET, transform: [{ translateX }] }]}
      />
      {routes.map(({ key, title }, index) => {
        const isCurrent = index === currentIndex;
        return (
          <Pressable
            key={key}
            role="tab"
            aria-selected={isCurrent}
            style={styles.segment}
            onPress={() => {
              if (!isCurrent) onIndexChange(index);
            }}
          >
            <Typography.L12
              isBold={isCurrent}
              color={isCurrent ? Colors.base.white : Colors.base.grey600}
              style={styles.label}
            >
              {title}
            </Typography.L12>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    height: 42,
    marginBottom: 8,
    flexDirection: 'row',
    borderRadius: 4,
    backgroundColor: Colors.base.grey100,
  },
  pill: {
    position: 'absolute',
    top: INSET,
    left: INSET,
    height: 30,
    borderRadius: 4,
    backgroundColor: Colors.primary.red_kavrin,
  },
  segment: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  label: { lineHeight: 22 },
});
