import { useEffect, useRef, useState, type ComponentType, type ReactElement, type Ref } from 'react';
import { StyleSheet, View, type FlatList, type FlatListProps, type ViewStyle } from 'react-native';

import { LoadingSpinner } from '@/ui/overlays/LoadingSpinner';
import { PullToRefresh } from '@/ui/scroll/PullToRefresh';

import { VirtualList } from './VirtualList';

type Paging = {
  /** Called when the user nears the end of the list. */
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
 * The usual component for a list that scrolls itself. The user can pull the list down to refresh it, and loads further
 * pages by scrolling to its end.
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
          {/* The space for the spinner stays after a request. Otherwise the list would get shorter, and call
          `onEndReached` again. */}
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
 * Returns the handler for the list's `onEndReached`. The handler only stores that the user has reached the end. The
 * effect below then calls `onLoadMore`, but waits first if another request is running.
 */
function useLoadMore(rowCount: number, { onLoadMore, hasMore, isLoadingMore, isRefreshing }: Paging) {
  /** The number of rows when the user last reached the end of the list. Each time, the handler stores a new object. */
  const [endReport, setEndReport] = useState<{ rowCount: number }>();
  /** The last `endReport` that the effect has handled. Each report leads to one call of `onLoadMore` at most. */
  const handledReport = useRef(endReport);
  /** True from the call of `onLoadMore` until the parent sets `isLoadingMore`. Prevents a second call. */
  const hasJustRequested = useRef(false);

  useEffect(() => {
    hasJustRequested.current = false;
  }, [rowCount, isLoadingMore, isRefreshing]);

  useEffect(() => {
    const isHandled = endReport === handledReport.current;
    const canLoadMore = hasMore && !isLoadingMore && !isRefreshing;
    if (isHandled || !canLoadMore) return;
    handledReport.current = endReport;
    // If a request has added rows in the meantime, the user is no longer at the end.
    const isStillAtEnd = endReport?.rowCount === rowCount;
    const isListEmpty = rowCount === 0;
    if (!isStillAtEnd || isListEmpty || hasJustRequested.current) return;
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
  // When rows are added, a browser normally scrolls down to keep the footer visible. The user would be at the end
  // again, and the list would load one page after the other.
  list: { overflowAnchor: 'none' } as ViewStyle,
  more: { height: 60, alignItems: 'center', justifyContent: 'center' },
});
