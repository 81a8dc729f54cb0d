import { TabPageLoadingBoundary } from '@/ui/overlays/useLoadingOverlay';

import { TabPager } from './TabPager';
import { TopTabBar, type TabBarOptions } from './TopTabBar';
import type { TabPagerProps, TabRoute } from './types';

type Props<Route extends TabRoute> = TabBarOptions &
  Omit<TabPagerProps<Route>, 'index' | 'renderTabBar'> & { currentIndex: number };

type PlainProps<Route extends TabRoute> = Omit<
  Props<Route>,
  'isInline' | 'isSearch' | 'searchFn' | 'isBoldInFocus' | 'noBorder'
>;

/** Tabs as a section of a scrolling screen. `TopTabView` is for tabs that fill the rest of their screen. */
export const PlainTopTabView = <Route extends TabRoute>(props: PlainProps<Route>) => (
  <TopTabView {...props} isInline noBorder={false} />
);

/** A row of text tabs, and below them the page of the selected tab. The user can also swipe between the pages. */
export function TopTabView<Route extends TabRoute>({
  routes,
  renderScene,
  currentIndex,
  onIndexChange,
  swipeEnabled,
  isInline,
  style,
  ...barOptions
}: Props<Route>) {
  return (
    <TabPager
      routes={routes}
      index={currentIndex}
      onIndexChange={onIndexChange}
      swipeEnabled={swipeEnabled}
      isInline={isInline}
      isPadding={barOptions.isPadding}
      style={style}
      renderScene={({ route }) => (
        <TabPageLoadingBoundary isShown={route.key === routes[currentIndex]?.key}>
          {renderScene({ route })}
        </TabPageLoadingBoundary>
      )}
      renderTabBar={({ position, jumpTo }) => (
        <TopTabBar
          {...barOptions}
          routes={routes}
          currentIndex={currentIndex}
          position={position}
          jumpTo={jumpTo}
        />
      )}
    />
  );
}
