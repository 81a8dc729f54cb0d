import { useRef } from 'react';
import { StyleSheet, View, type FlatList } from 'react-native';

import { Colors } from '@/core/theme';
import type { Blockable } from '@/posts/blocks';
import { FloatingWriteButton } from '@/posts/lists/FloatingWriteButton';
import { useBlockedPostFilter } from '@/posts/lists/useBlockedPostFilter';
import { PagedList, type PagedListProps } from '@/ui/lists/PagedList';
import { useScrollDirection } from '@/ui/scroll/scrollAids';

import { TO_TOP_CLICK } from './cafeEvents';

type Props<Item> = Omit<PagedListProps<Item>, 'data' | 'ref'> & {
  data: readonly Item[] | undefined;
  /** With it the list has the floating button that creates a cafe. */
  onPressWriteButton?: () => void;
};

/** A list of cafes, without those whose owner the viewer has blocked. */
export function InfiniteFeedList<Item extends Blockable>({
  data = [],
  onPressWriteButton,
  onScroll,
  ...rest
}: Props<Item>) {
  const list = useRef<FlatList<Item>>(null);
  const scroll = useScrollDirection();
  const { filteredPostList = [] } = useBlockedPostFilter(true, data);
  return (
    <View style={styles.screen}>
      <PagedList
        // The order moves with the member counts, so two pages may hold the same cafe.
        keyExtractor={(_, index) => String(index)}
        onEndReachedThreshold={0.3}
        {...rest}
        ref={list}
        data={filteredPostList}
        onScroll={(event) => {
          scroll.onScroll(event);
          onScroll?.(event);
        }}
      />
      {onPressWriteButton && (
        <FloatingWriteButton
          iconMode="create"
          direction={scroll.direction}
          scrollEvents={TO_TOP_CLICK}
          onPressWriteButton={onPressWriteButton}
          onPressScrollTop={() => list.current?.scrollToOffset({ offset: 0, animated: true })}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.white } });
