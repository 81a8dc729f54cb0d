import { useEffect, useRef, useState, type ComponentType, type ReactElement, type Ref } from 'react';
import { StyleSheet, View, type FlatList, type FlatListProps, type ViewStyle } from 'react-native';

import { LoadingSpinner } from '@/ui/overlays/LoadingSpinner';
import { PullToRefresh } from '@/ui/scroll/PullToRefresh';

import { VirtualList } from './VirtualList';

type Paging = {
  /** Called when the user nears the end of the list. If the request fails, it is called again the next time. */
  onLoadMore?: () => void;
  /** True if there is another page. */
  hasMore?: boolean;
  isLoadingMore?: boolean;
  isRefreshing?: boolean;
};

export type PagedListProps<Item> = Omit<FlatListProps<Item>, 'refreshing' | 'onEndReached'> &
  Paging & {
    /** In browsers `current` stays null until the script of the list has loaded. */
    ref?: Ref<FlatList<Item>>;
  };

/**
 * The usual component for a list that scrolls itself. It renders only the rows near the screen. With `onRefresh` the
 * user can pull the list down to refresh it, and with `onLoadMore` it loads further pages at its end.
 */
export function PagedList<Item>({
  onRefresh,
  isRefreshing = false,
  onLoadMore,
  hasMore = false,
  isLoadingMore = false,
  ListFooterComponent,
  ...rest
}: PagedListProps<Item>) {
  const count = rest.data?.length ?? 0;
  const handleEndReached = useLoadMore(count, { onLoadMore, hasMore, isLoadingMore, isRefreshing });

  return (
    <VirtualList
      onEndReachedThreshold={1}
      keyboardShouldPersistTaps="handled"
      refreshControl={
        onRefresh ? (
          <PullToRefresh
            isRefreshing={isRefreshing}
            onRefresh={onRefresh}
            progressViewOffset={rest.progressViewOffset}
          />
        ) : undefined
      }
      {...rest}
      style={[styles.list, rest.style]}
      onEndReached={handleEndReached}
      ListFooterComponent={
        <>
          {/* The space for the spinner stays between two requests. If it disappeared, the list would get shorter, and
          report its end again. */}
          {count > 0 && (hasMore || isLoadingMore) && (
            <View style={styles.more}>{isLoadingMore && <LoadingSpinner label="더 불러오는 중" />}</View>
          )}
          {toElement(ListFooterComponent)}
        </>
      }
    />
  );
}

/**
 * Returns the handler for the list's `onEndReached`, which calls `onLoadMore`. A list can report the same end several
 * times, but `onLoadMore` is called only once. If the user reaches the end during a request, `onLoadMore` is called
 * after that request. It is not called if the request has added rows, because the end is farther away then.
 */
function useLoadMore(rowCount: number, { onLoadMore, hasMore, isLoadingMore, isRefreshing }: Paging) {
  /** The latest report of the end, with the number of rows at that time. */
  const [endReport, setEndReport] = useState<{ rowCount: number }>();
  const handledReport = useRef(endReport);
  /** True from the call of `onLoadMore` until the parent sets `isLoadingMore`. */
  const hasJustRequested = useRef(false);

  useEffect(() => {
    hasJustRequested.current = false;
  }, [rowCount, isLoadingMore, isRefreshing]);

  useEffect(() => {
    const isHandled = endReport === handledReport.current;
    const canLoadMore = hasMore && !isLoadingMore && !isRefreshing;
    if (isHandled || !canLoadMore) return;
    handledReport.current = endReport;
    const haveRowsChanged = endReport?.rowCount !== rowCount;
    const isListEmpty = rowCount === 0;
    if (haveRowsChanged || isListEmpty || hasJustRequested.current) return;
    hasJustRequested.current = true;
    onLoadMore?.();
  }, [endReport, rowCount, hasMore, isLoadingMore, isRefreshing, onLoadMore]);

  return () => setEndReport({ rowCount });
}

/** Like `FlatList`, this accepts a component or an element as the footer. */
const toElement = (Footer: ComponentType | ReactElement | null | undefined) => {
  const isComponent = Footer && !('props' in Footer);
  return isComponent ? <Footer /> : Footer;
};

const styles = StyleSheet.create({
  // When rows are added, a browser normally scrolls so that the visible content stays in its position. At the end of
  // the list, the footer is visible. So the browser would scroll to the new end, the next page would load, and so on.
  list: { overflowAnchor: 'none' } as ViewStyle,
  more: { height: 60, alignItems: 'center', justifyContent: 'center' },
});
