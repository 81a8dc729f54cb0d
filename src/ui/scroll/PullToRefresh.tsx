import { RefreshControl, type RefreshControlProps } from 'react-native';

import { Colors } from '@/core/theme';

export type PullToRefreshProps = Pick<RefreshControlProps, 'children' | 'enabled' | 'progressViewOffset'> & {
  isRefreshing: boolean;
  onRefresh: () => void;
};

/** The `refreshControl` of a scroll view, for phones and for browsers. */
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
