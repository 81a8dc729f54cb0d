/*
 * Picks the pager for native apps: `InlinePager` for tabs inside a scrolling screen, otherwise the
 * `TabView` of the library, which takes the index and the routes as one state object.
 */
import { TabView } from 'react-native-tab-view';

import { useScreenSize } from '@/ui/layout/useScreenSize';

import { InlinePager } from './InlinePager';
import type { TabPagerProps, TabRoute } from './types';

export const TabPager = <Route extends TabRoute>({ isInline, ...props }: TabPagerProps<Route>) =>
  isInline ? <InlinePager {...props} /> : <ScreenPager {...props} />;

function ScreenPager<Route extends TabRoute>({ routes, index, ...props }: TabPagerProps<Route>) {
  const screenSize = useScreenSize();
  // The copy is needed because `routes` is readonly, and `TabView` expects a mutable array.
  return <TabView {...props} navigationState={{ index, routes: [...routes] }} initialLayout={screenSize} />;
}
