import { useLayoutEffect, useRef, type ReactElement, type ReactNode } from 'react';
import { StyleSheet, View, type FlatList, type ViewInstance } from 'react-native';

import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { Colors } from '@/core/theme';
import type { Blockable } from '@/posts/blockLists';
import { FloatingWriteButton } from '@/posts/lists/FloatingWriteButton';
import { useBlockedPostFilter } from '@/posts/lists/useBlockedPostFilter';
import { PagedList, type PagedListProps } from '@/ui/lists/PagedList';
import { useScrollDirection } from '@/ui/scroll/scrollHooks';

import { SCROLL_TO_TOP_EVENTS } from './cafeEvents';
import { JoinListenerContext } from './rows/CafeJoinButton';

type Props<Item> = Omit<PagedListProps<Item>, 'data' | 'ref' | 'onScroll' | 'ListHeaderComponent'> & {
  data: readonly Item[] | undefined;
  header: ReactElement | null;
  /** Called by the floating button that creates a cafe. If this is missing, the list has no such button. */
  onPressWriteButton?: () => void;
};

type MeasuredHeaderProps = { children: ReactNode; onHeightChange: (difference: number) => void };

/** Renders the header of a list. If the header grows by 20 pixels, this calls `onHeightChange(20)`. */
function MeasuredHeader({ children, onHeightChange }: MeasuredHeaderProps) {
  const header = useRef<ViewInstance>(null);
  const lastHeight = useRef(0);

  function reportHeightChange(): void {
    const height = header.current?.getBoundingClientRect().height;
    const isScreenCovered = !height;
    if (isScreenCovered || height === lastHeight.current) return;
    const isFirstMeasurement = lastHeight.current === 0;
    if (!isFirstMeasurement) onHeightChange(height - lastHeight.current);
    lastHeight.current = height;
  }
  // This effect has no dependencies, so it measures the header after every render.
  useLayoutEffect(reportHeightChange);
  // The height may have changed while another screen covered this one.
  useOnFocusOrForeground(reportHeightChange);
  return <View ref={header}>{children}</View>;
}

/** A list of cafes with a header. Cafes of blocked users are left out. */
export function InfiniteFeedList<Item extends Blockable>({
  data = [],
  header,
  onPressWriteButton,
  ...rest
}: Props<Item>) {
  const list = useRef<FlatList<Item>>(null);
  const { direction, onScroll, updateOffsetAfterGrowth } = useScrollDirection();
  /** True after the user has joined a cafe. The header may list the joined cafes, so it can grow soon. */
  const hasJustJoined = useRef(false);
  /**
   * When the header grows, scrolls down by the same distance. Otherwise, the rows would move under the user's finger.
   */
  function keepRowsInPlace(headerGrowth: number): void {
    // If the user has not scrolled yet, the list normally stays at its top, and shows the new header. But after a join,
    // the user may be about to tap the next row, so scroll then, too.
    const scrollsEvenFromTop = hasJustJoined.current;
    const newOffset = updateOffsetAfterGrowth(headerGrowth, scrollsEvenFromTop);
    if (headerGrowth > 0) hasJustJoined.current = false;
    const staysAtTop = newOffset === undefined;
    if (!staysAtTop) list.current?.scrollToOffset({ offset: newOffset, animated: false });
  }
  function handleJoin(): void {
    hasJustJoined.current = true;
  }
  const isFilterOn = true;
  const { filteredPostList: visibleCafes = [] } = useBlockedPostFilter(isFilterOn, data);
  return (
    <View style={styles.screen}>
      <JoinListenerContext value={handleJoin}>
        <PagedList
          // Don't use the cafe's ID as the key: two pages of the list may contain the same cafe, because the order of
          // the cafes can change between the requests.
          keyExtractor={(_, index) => String(index)}
          onEndReachedThreshold={0.3}
          {...rest}
          ref={list}
          data={visibleCafes}
          ListHeaderComponent={<MeasuredHeader onHeightChange={keepRowsInPlace}>{header}</MeasuredHeader>}
          onScroll={onScroll}
        />
      </JoinListenerContext>
      {onPressWriteButton && (
        <FloatingWriteButton
          iconMode="create"
          direction={direction}
          scrollEvents={SCROLL_TO_TOP_EVENTS}
          onPressWriteButton={onPressWriteButton}
          onPressScrollTop={() => list.current?.scrollToOffset({ offset: 0, animated: true })}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.white } });
