import type { ReactNode } from 'react';
import type { Animated, StyleProp, ViewStyle } from 'react-native';

export type TabRoute = { key: string; title: string };

/** What a pager passes to its tab bar. While the pages move, `position` lies between two indexes. */
export type PagerControls = {
  position: Animated.AnimatedInterpolation<number>;
  jumpTo: (key: string) => void;
};

export type TabPagerProps<Route extends TabRoute> = {
  routes: readonly Route[];
  index: number;
  onIndexChange: (index: number) => void;
  renderTabBar: (controls: PagerControls) => ReactNode;
  renderScene: (scene: { route: Route }) => ReactNode;
  swipeEnabled?: boolean;
  /** For tabs that are a section of a scrolling screen. The pager is then as high as its tallest page. */
  isInline?: boolean;
  /** Leaves the screen's margins free at both sides. */
  isPadding?: boolean;
  style?: StyleProp<ViewStyle>;
};
