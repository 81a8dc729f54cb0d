import { useEffect, useRef, useState, type ComponentType, type ReactElement, type Ref } from 'react';
import { StyleSheet, View, type FlatList, type FlatListProps, type ViewStyle } from 'react-native';

import { LoadingSpinner } from '@/ui/overlays/LoadingSpinner';
import { PullToRefresh } from '@/ui/scroll/PullToRefresh';

import { VirtualList } from './VirtualList';

type Paging = {
  /** Asks for the next page. After a failure it is asked again when the reader comes back to the end. */
  onLoadMore?: () => void;
  hasMore?: boolean;
  isLoadingMore?: boolean;
  isRefreshing?: boolean;
};

export type PagedListProps<Item> = Omit<FlatListProps<Item>, 'refreshing' | 'onEndReached'> &
  Paging & {
    /** In browsers it is empty until the list's script has come. */
    ref?: Ref<FlatList<Item>>;
  };

/** The app's virtualised list. With `onRefresh` it can be pulled, with `onLoadMore` it grows at its end. */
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
          {/* The room stays while there is more: a change of height would count as reaching the end anew. */}
          {count > 0 && (hasMore || isLoadingMore) && (
            <View style={styles.more}>{isLoadingMore && <LoadingSpinner label="더 불러오는 중" />}</View>
          )}
          {toElement(ListFooterComponent)}
        </>
      }
    />
  );
}

/** Turns arrivals at the end into requests, one at a time. An arrival during a request waits for its end. */
function useLoadMore(count: number, { onLoadMore, hasMore, isLoadingMore, isRefreshing }: Paging) {
  const [arrival, setArrival] = useState<{ count: number }>();
  const answered = useRef(arrival);
  /** Bridges the moment between a request and the owner's `isLoadingMore`. */
  const hasJustAsked = useRef(false);

  useEffect(() => {
    hasJustAsked.current = false;
  }, [count, isLoadingMore, isRefreshing]);

  useEffect(() => {
    if (arrival === answered.current || !hasMore || isLoadingMore || isRefreshing) return;
    answered.current = arrival;
    if (hasJustAsked.current || count === 0 || arrival?.count !== count) return;
    hasJustAsked.current = true;
    onLoadMore?.();
  }, [arrival, count, hasMore, isLoadingMore, isRefreshing, onLoadMore]);

  return () => setArrival({ count });
}

const toElement = (Part: ComponentType | ReactElement | null | undefined) =>
  !Part || 'props' in Part ? Part : <Part />;

const styles = StyleSheet.create({
  // Browsers keep in place what the reader sees. At the end that is the room below the rows: each new page would
  // take him along to the next end, and so on to the last.
  list: { overflowAnchor: 'none' } as ViewStyle,
  more: { height: 60, alignItems: 'center', justifyContent: 'center' },
});
