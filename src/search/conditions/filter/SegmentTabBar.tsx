import { useEffect, useState, type ReactNode } from 'react';
import { Animated, Pressable, StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors } from '@/core/theme';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import type { TabRoute } from '@/ui/tabs/types';
import { Typography } from '@/ui/text/Typography';

/** Around the pill, within its segment. */
const INSET = 6;

type Props<Route> = {
  routes: readonly Route[];
  currentIndex: number;
  renderScene: (scene: { route: Route }) => ReactNode;
  onIndexChange: (index: number) => void;
  margin?: number;
};

/**
 * Pages under a bar in which a pill slides to the chosen segment. All pages stay mounted. They lie on top of each
 * other and not in a pager, which would vie with their sliders for a finger.
 */
export function SegmentTabBar<Route extends TabRoute>({
  routes,
  currentIndex,
  renderScene,
  onIndexChange,
  margin = 0,
}: Props<Route>) {
  const segmentWidth = (useScreenSize().width - 2 * margin) / routes.length;
  const [position] = useState(() => new Animated.Value(currentIndex));

  useEffect(() => {
    const slide = Animated.timing(position, {
      toValue: currentIndex,
      duration: 200,
      useNativeDriver: !isWeb,
    });
    slide.start();
    return () => slide.stop();
  }, [position, currentIndex]);

  const translateX = Animated.multiply(position, segmentWidth);
  return (
    <View style={styles.view}>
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
              onPress={() => !isCurrent && onIndexChange(index)}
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
      <View style={styles.view}>
        {routes.map((route, index) => (
          <View
            key={route.key}
            aria-hidden={index !== currentIndex}
            style={[StyleSheet.absoluteFill, index !== currentIndex && styles.hidden]}
          >
            {renderScene({ route })}
          </View>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  view: { flex: 1, backgroundColor: Colors.base.white },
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
  // A phone drops the views of what is not displayed, and with them the place of scrolling.
  hidden: isWeb ? { display: 'none' } : { opacity: 0, pointerEvents: 'none' },
});
