import { useLayoutEffect, useRef, type ReactElement, type ReactNode } from 'react';
import { StyleSheet, View, type FlatList, type ViewInstance } from 'react-native';

import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { Colors } from '@/core/theme';
import type { Blockable } from '@/posts/blockLists';
import { FloatingWriteButton } from '@/posts/lists/FloatingWriteButton';
import { useBlockedPostFilter } from '@/posts/lists/useBlockedPostFilter';
import { PagedList, type PagedListProps } from '@/ui/lists/PagedList';
import { useScrollDirection } from '@/ui/scroll/scrollHooks';

import { TO_TOP_CLICK } from './cafeEvents';
import { JoinListener } from './rows/CafeJoinButton';

type Props<Item> = Omit<PagedListProps<Item>, 'data' | 'ref' | 'onScroll' | 'ListHeaderComponent'> & {
  data: readonly Item[] | undefined;
  header: ReactElement | null;
  /** With it the list has the floating button that creates a cafe. */
  onPressWriteButton?: () => void;
};

type TopProps = { children: ReactNode; onGrowth: (growth: number) => void };

/** Tells by how much it has grown since it came, which may be after the list's first render. */
function Top({ children, onGrowth }: TopProps) {
  const part = useRef<ViewInstance>(null);
  const height = useRef(0);
  function measure(): void {
    const measured = (part.current as unknown as Element | null)?.getBoundingClientRect().height;
    // That of a covered screen is 0.
    if (!measured || measured === height.current) return;
    if (height.current > 0) onGrowth(measured - height.current);
    height.current = measured;
  }
  useLayoutEffect(measure);
  // It may have grown while the screen was covered.
  useOnFocusOrForeground(measure);
  return <View ref={part}>{children}</View>;
}

/** A list of cafes, without those whose owner the viewer has blocked. */
export function InfiniteFeedList<Item extends Blockable>({
  data = [],
  header,
  onPressWriteButton,
  ...rest
}: Props<Item>) {
  const list = useRef<FlatList<Item>>(null);
  const { direction, onScroll, shift } = useScrollDirection();
  /** Whoever joins has his finger at the rows, also at the very top. */
  const hasJoined = useRef(false);
  /** What stands above the rows may change at any time. No row moves under the finger for it. */
  function keepRows(growth: number): void {
    const offset = shift(growth, hasJoined.current);
    if (growth > 0) hasJoined.current = false;
    if (offset !== undefined) list.current?.scrollToOffset({ offset, animated: false });
  }
  const { filteredPostList = [] } = useBlockedPostFilter(true, data);
  return (
    <View style={styles.screen}>
      <JoinListener value={() => void (hasJoined.current = true)}>
        <PagedList
          // The order moves with the member counts, so two pages may hold the same cafe.
          keyExtractor={(_, index) => String(index)}
          onEndReachedThreshold={0.3}
          {...rest}
          ref={list}
          data={filteredPostList}
          ListHeaderComponent={<Top onGrowth={keepRows}>{header}</Top>}
          onScroll={onScroll}
        />
      </JoinListener>
      {onPressWriteButton && (
        <FloatingWriteButton
          iconMode="create"
          direction={direction}
          scrollEvents={TO_TOP_CLICK}
          onPressWriteButton={onPressWriteButton}
          onPressScrollTop={() => list.current?.scrollToOffset({ offset: 0, animated: true })}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.white } });
