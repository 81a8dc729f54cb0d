import { PageFrame } from '@/ui/overlays/screenLoading';

import { TabPager } from './TabPager';
import { TopTabBar, type TabBarLook } from './TopTabBar';
import type { TabPagerProps, TabRoute } from './types';

type Props<Route extends TabRoute> = TabBarLook &
  Omit<TabPagerProps<Route>, 'index' | 'renderTabBar'> & { currentIndex: number };

type PlainProps<Route extends TabRoute> = Omit<
  Props<Route>,
  'isSearch' | 'searchFn' | 'isBoldInFocus' | 'noBorder'
>;

export const PlainTopTabView = <Route extends TabRoute>(props: PlainProps<Route>) => (
  <TopTabView {...props} noBorder={false} />
);

/** Pages under a row of text tabs. The screen keeps the index and hands it back. */
export function TopTabView<Route extends TabRoute>({
  routes,
  renderScene,
  currentIndex,
  onIndexChange,
  swipeEnabled,
  style,
  ...look
}: Props<Route>) {
  return (
    <TabPager
      routes={routes}
      index={currentIndex}
      onIndexChange={onIndexChange}
      swipeEnabled={swipeEnabled}
      style={style}
      renderScene={({ route }) => (
        <PageFrame isShown={route.key === routes[currentIndex]?.key}>{renderScene({ route })}</PageFrame>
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
