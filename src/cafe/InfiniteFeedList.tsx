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
  /** Called by the floating button that creates a cafe. Without this function, the list has no such button. */
  onPressWriteButton?: () => void;
};

type MeasuredHeaderProps = { children: ReactNode; onHeightChange: (difference: number) => void };

/**
 * Contains the header of a list. When the height of the header has changed, calls `onHeightChange` with the difference.
 */
function MeasuredHeader({ children, onHeightChange }: MeasuredHeaderProps) {
  const header = useRef<ViewInstance>(null);
  const lastHeight = useRef(0);

  function reportHeightChange(): void {
    const height = (header.current as unknown as Element | null)?.getBoundingClientRect().height;
    // The height is 0 while another screen covers this one. That is no real change.
    if (!height || height === lastHeight.current) return;
    if (lastHeight.current > 0) onHeightChange(height - lastHeight.current);
    lastHeight.current = height;
  }
  useLayoutEffect(reportHeightChange);
  // The height may have changed while another screen covered this one.
  useOnFocusOrForeground(reportHeightChange);
  return <View ref={header}>{children}</View>;
}

/** A list of cafes, with a header above the rows. It leaves out cafes whose owner the user has blocked. */
export function InfiniteFeedList<Item extends Blockable>({
  data = [],
  header,
  onPressWriteButton,
  ...rest
}: Props<Item>) {
  const list = useRef<FlatList<Item>>(null);
  const { direction, onScroll, getOffsetAfterGrowth } = useScrollDirection();
  /**
   * True from the moment when the user joins a cafe in this list until the header grows. It grows because it contains
   * the joined cafes.
   */
  const hasJustJoined = useRef(false);
  /**
   * Runs when the height of the header has changed. Scrolls by the same distance, so that the rows don't move on the
   * screen and the user taps no wrong row. At the top of the list, this is only done after the user has joined a cafe.
   */
  function keepRowsInPlace(heightDifference: number): void {
    // Undefined if the list should stay at its top.
    const offset = getOffsetAfterGrowth(heightDifference, hasJustJoined.current);
    if (heightDifference > 0) hasJustJoined.current = false;
    if (offset !== undefined) list.current?.scrollToOffset({ offset, animated: false });
  }
  function handleJoin(): void {
    hasJustJoined.current = true;
  }
  const { filteredPostList = [] } = useBlockedPostFilter(true, data);
  return (
    <View style={styles.screen}>
      <JoinListenerContext value={handleJoin}>
        <PagedList
          // The cafe's ID can't be the key. The order of the cafes may change between the requests for two pages, and
          // then both pages contain the same cafe.
          keyExtractor={(_, index) => String(index)}
          onEndReachedThreshold={0.3}
          {...rest}
          ref={list}
          data={filteredPostList}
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
