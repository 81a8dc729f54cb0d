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

/** The header above the rows. Reports by how many points its height has changed since the last measurement. */
function MeasuredHeader({ children, onHeightChange }: MeasuredHeaderProps) {
  const header = useRef<ViewInstance>(null);
  const lastHeight = useRef(0);
  function measure(): void {
    const height = (header.current as unknown as Element | null)?.getBoundingClientRect().height;
    // While another screen covers this one, the browser measures 0.
    if (!height || height === lastHeight.current) return;
    if (lastHeight.current > 0) onHeightChange(height - lastHeight.current);
    lastHeight.current = height;
  }
  useLayoutEffect(measure);
  // The height may have changed while the screen was covered.
  useOnFocusOrForeground(measure);
  return <View ref={header}>{children}</View>;
}

/** A list of cafes. Cafes whose owner the user has blocked are left out. */
export function InfiniteFeedList<Item extends Blockable>({
  data = [],
  header,
  onPressWriteButton,
  ...rest
}: Props<Item>) {
  const list = useRef<FlatList<Item>>(null);
  const { direction, onScroll, shift } = useScrollDirection();
  /** The header may list the joined cafes, so it can grow after a join in this list. This is true until then. */
  const hasJustJoined = useRef(false);
  /**
   * When the height of the header changes, this scrolls by the same distance. So the rows stay where they are on the
   * screen, and the user taps no wrong row. A list that is at its top stays there, and its rows may move. But if the
   * user has just joined a cafe in a row, the rows stay in place there as well.
   */
  function keepRowsInPlace(heightDifference: number): void {
    const offset = shift(heightDifference, hasJustJoined.current);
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
          // Not by the cafe's ID: the same cafe may be on two pages, because the order changes between their requests.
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
