import type { ReactNode } from 'react';
import type { Animated, StyleProp, ViewStyle } from 'react-native';

export type TabRoute = { key: string; title: string };

/** What a pager hands to its bar. `position` lies between two indexes while the pages move. */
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
  /** Stands within a page that scrolls, and is as high as its own tallest page. */
  isInline?: boolean;
  /** Within the screen's margins. */
  isPadding?: boolean;
  style?: StyleProp<ViewStyle>;
};
