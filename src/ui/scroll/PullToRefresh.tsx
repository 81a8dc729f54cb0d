import { RefreshControl, type RefreshControlProps } from 'react-native';

import { Colors } from '@/core/theme';

export type PullToRefreshProps = Pick<RefreshControlProps, 'children' | 'enabled' | 'progressViewOffset'> & {
  isRefreshing: boolean;
  onRefresh: () => void;
};

/**
 * Lets the user refresh a screen by pulling it down. Pass it to a scroll view as `refreshControl`. React Native's own
 * control has no effect in browsers, and this one works there, too. `PagedList` contains one already.
 */
export function PullToRefresh({ isRefreshing, ...rest }: PullToRefreshProps) {
  return (
    <RefreshControl
      {...rest}
      refreshing={isRefreshing}
      tintColor={Colors.primary.red_kavrin}
      colors={[Colors.primary.red_kavrin]}
    />
  );
}
