/*
 * Shows one page of a car's posts for one tab, and lets the user move between pages. The page
 * number lives in this component and goes into the tab's `usePosts` hook, which returns the posts
 * together with the page and total for the navigator in the list's footer. The hook keeps the
 * earlier posts while another page loads, so the skeleton is limited to times without data.
 */
import { useRef, useState } from 'react';
import { Image, StyleSheet, View, type FlatList } from 'react-native';

import { Colors } from '@/core/theme';
import { CommunityListSkeleton } from '@/posts/lists/CommunityListSkeleton';
import type { GradeReviewItem } from '@/posts/types';
import { LoadingOrFailure } from '@/ui/layout/LoadingOrFailure';
import { PagedList } from '@/ui/lists/PagedList';
import { PageNavigator } from '@/ui/lists/PageNavigator';
import { useScrollDirection } from '@/ui/scroll/scrollHooks';
import { ScrollTopButton } from '@/ui/scroll/ScrollTopButton';
import { Typography } from '@/ui/text/Typography';

import { RelatedPostRow } from './RelatedPostRow';
import type { RelatedPostTabConfig } from './relatedPostTabs';

type Props = { carGradeId: number; tab: RelatedPostTabConfig; carName?: string };

/** The posts about one car with one topic, and buttons to open other pages of the list. */
export function RelatedPostTab({ carGradeId, tab, carName = '이 차량' }: Props) {
  // The React Compiler rejects a hook that comes from a prop. This one is safe, because it never changes for a tab.
  'use no memo';
  const { usePosts } = tab;
  const [pageNum, setPageNum] = useState(1);
  // `currentPage` comes from the answer and can differ from `pageNum`. If page 2 has become empty,
  // the hook loads page 1, and the navigator then shows 1 although `pageNum` is still 2.
  const { data, currentPage, totalItem, query } = usePosts({ carGradeId, pageNum });
  const { direction, onScroll } = useScrollDirection();
  const list = useRef<FlatList<GradeReviewItem>>(null);

  const scrollToTop = () => list.current?.scrollToOffset({ offset: 0, animated: true });

  // The scroll starts at once and doesn't wait for the new page. The list stays mounted with the
  // earlier posts, so the ref still points to it.
  function showPage(page: number): void {
    setPageNum(page);
    scrollToTop();
  }

  // This tests for missing data, not for missing posts. An empty array is truthy, so a topic
  // without posts passes and gets `RelatedPostEmpty` inside the list, below the caption.
  if (!data) {
    return (
      <LoadingOrFailure
        query={query}
        failureText="게시글을 불러오지 못했습니다."
        placeholder={<CommunityListSkeleton />}
      />
    );
  }
  return (
    <>
      <PagedList
        ref={list}
        data={data}
        renderItem={({ item }) => <RelatedPostRow item={item} />}
        keyExtractor={({ id_contents }) => String(id_contents)}
        ListHeaderComponent={
          <View style={styles.caption}>
            <Typography.L11 color={Colors.base.grey600} numberOfLines={1}>
              {`${carName}에 대해 작성된 글입니다.`}
            </Typography.L11>
          </View>
        }
        ListEmptyComponent={<RelatedPostEmpty tab={tab} />}
        ListFooterComponent={
          <PageNavigator totalItem={totalItem} currentPage={currentPage} movePagination={showPage} />
        }
        onScroll={onScroll}
      />
      {/* Shown while the user scrolls back to the top: the content then moves down. */}
      <ScrollTopButton isShown={direction === 'down'} bottom={20} onPress={scrollToTop} />
    </>
  );
}

const RelatedPostEmpty = ({ tab: { emptyPicture, emptyText } }: { tab: RelatedPostTabConfig }) => (
  <View style={styles.empty}>
    <Image alt="" source={emptyPicture} resizeMode="contain" style={styles.emptyPicture} />
    <Typography.P13>{emptyText}</Typography.P13>
    <Typography.P13>가장 먼저 글을 작성해주세요!</Typography.P13>
  </View>
);

const styles = StyleSheet.create({
  caption: {
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 20,
    backgroundColor: Colors.base.grey100,
  },
  empty: { alignItems: 'center', marginTop: 117 },
  emptyPicture: { width: 220, height: 130, marginBottom: 16 },
});
