import { TabView } from 'react-native-tab-view';

import { useScreenSize } from '@/ui/layout/useScreenSize';

import type { TabPagerProps, TabRoute } from './types';

export function TabPager<Route extends TabRoute>({ routes, index, ...props }: TabPagerProps<Route>) {
  const screenSize = useScreenSize();
  return <TabView {...props} navigationState={{ index, routes: [...routes] }} initialLayout={screenSize} />;
}
