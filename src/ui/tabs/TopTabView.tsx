import { TabPageLoadingBoundary } from '@/ui/overlays/useLoadingOverlay';

import { TabPager } from './TabPager';
import { TopTabBar, type TabBarLook } from './TopTabBar';
import type { TabPagerProps, TabRoute } from './types';

type Props<Route extends TabRoute> = TabBarLook &
  Omit<TabPagerProps<Route>, 'index' | 'renderTabBar'> & { currentIndex: number };

type PlainProps<Route extends TabRoute> = Omit<
  Props<Route>,
  'isInline' | 'isSearch' | 'searchFn' | 'isBoldInFocus' | 'noBorder'
>;

/** Tabs within a page that scrolls. */
export const PlainTopTabView = <Route extends TabRoute>(props: PlainProps<Route>) => (
  <TopTabView {...props} isInline noBorder={false} />
);

/** Pages under a row of text tabs. The screen keeps the index and hands it back. */
export function TopTabView<Route extends TabRoute>({
  routes,
  renderScene,
  currentIndex,
  onIndexChange,
  swipeEnabled,
  isInline,
  style,
  ...look
}: Props<Route>) {
  return (
    <TabPager
      routes={routes}
      index={currentIndex}
      onIndexChange={onIndexChange}
      swipeEnabled={swipeEnabled}
      isInline={isInline}
      isPadding={look.isPadding}
      style={style}
      renderScene={({ route }) => (
        <TabPageLoadingBoundary isShown={route.key === routes[currentIndex]?.key}>
          {renderScene({ route })}
        </TabPageLoadingBoundary>
      )}
      renderTabBar={({ position, jumpTo }) => (
        <TopTabBar
          {...look}
          routes={routes}
          currentIndex={currentIndex}
          position={position}
          jumpTo={jumpTo}
        />
      )}
    />
  );
}
