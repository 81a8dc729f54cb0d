import { RefreshControl, type RefreshControlProps } from 'react-native';

import { Colors } from '@/core/theme';

export type PullToRefreshProps = Pick<RefreshControlProps, 'children' | 'enabled' | 'progressViewOffset'> & {
  isRefreshing: boolean;
  onRefresh: () => void;
};

/**
 * Lets the user refresh a screen by pulling it down. Pass this to a scroll view as `refreshControl`. `PagedList`
 * already contains one.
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
