import { useEffect, useRef, useState } from 'react';
import { Platform, StyleSheet, View, type FlatList, type TextStyle } from 'react-native';

import { retryFailedQueries } from '@/core/api/query';
import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { Colors } from '@/core/theme';
import { LoadFailure } from '@/ui/layout/LoadFailure';
import { autoHeight, useIsNarrow } from '@/ui/layout/useIsNarrow';
import { PagedList } from '@/ui/lists/PagedList';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { handleStyle } from '../handleStyle';
import { getPictureSource } from '../pictureSource';
import type { PointHistoryItem, PointHistoryPage, PointHistoryText } from '../types';
import { PointBanners, useBannerHeight, usePointBanners } from './PointBanners';
import { ServerText } from './ServerText';
import { HistoryRowsSkeleton, PointHistorySkeleton } from './skeletons';
import { isHistoryRemoved, usePointHistory } from './usePointHistory';

type Row = { item: PointHistoryItem; defaultStyle: PointHistoryPage['defaultStyle'] };

/** The first item of the list: an empty strip that sticks to the top, and casts a shadow on the rows below it. */
const STRIP = 'strip';
const TITLE_HEIGHT = 70;

const rowsOf = ({ items, defaultStyle }: PointHistoryPage): Row[] =>
  items.map((item) => ({ item, defaultStyle }));

type Props = {
  isPointHeaderFetched: boolean;
  isPointListFetched: boolean;
  setIsPointListFetched: (isFetched: true) => void;
};

/** Shows the banners, and below them the point history, which loads page by page. */
export function PointHistoryList({ isPointHeaderFetched, isPointListFetched, setIsPointListFetched }: Props) {
  const { data, isFetched, isFetching, hasNextPage, fetchNextPage, isFetchingNextPage } = usePointHistory();
  const bannerHeight = useBannerHeight();
  const stripTop = usePointBanners().length * bannerHeight + TITLE_HEIGHT;
  const [isStripStuck, setIsStripStuck] = useState(false);
  const list = useRef<FlatList<Row | typeof STRIP>>(null);

  // When the user comes back from another screen, the list begins again with the first page. Scroll to the top, because
  // at the old scroll position the list would load more pages at once.
  useOnFocusOrForeground(() => {
    if (isHistoryRemoved()) list.current?.scrollToOffset({ offset: 0, animated: false });
  });

  useEffect(() => {
    if (isFetched) setIsPointListFetched(true);
  }, [isFetched, setIsPointListFetched]);

  const rows = data?.pages.flatMap(({ result }) => rowsOf(result)) ?? [];
  const isHistoryEmpty = data !== undefined && rows.length === 0;
  const areBothFetched = isPointHeaderFetched && isPointListFetched;
  if (!areBothFetched && !isHistoryEmpty) return <PointHistorySkeleton />;

  return (
    <PagedList<Row | typeof STRIP>
      ref={list}
      data={[STRIP, ...rows]}
      keyExtractor={(_, index) => String(index)}
      renderItem={({ item }) =>
        item === STRIP ? (
          <View
            testID="history-strip"
            style={[styles.strip, isStripStuck && !isHistoryEmpty && styles.shadow]}
          />
        ) : (
          <HistoryRow {...item} />
        )
      }
      stickyHeaderIndices={[1]} // The strip. Index 0 is the `ListHeaderComponent`.
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => setIsStripStuck(nativeEvent.contentOffset.y >= stripTop)}
      hasMore={hasNextPage}
      isLoadingMore={isFetchingNextPage}
      onLoadMore={() => void fetchNextPage()}
      ListHeaderComponent={
        <View>
          <PointBanners bannerHeight={bannerHeight} />
          <Typography.H16 role="heading" style={styles.title}>
            적립 ‧ 사용 내역
          </Typography.H16>
        </View>
      }
      ListFooterComponent={
        <>
          {isHistoryEmpty && <NoHistory />}
          {!data && isFetching && <HistoryRowsSkeleton />}
          {!data && !isFetching && (
            <LoadFailure text="내역을 불러오지 못했습니다." onRetry={retryFailedQueries} />
          )}
        </>
      }
    />
  );
}

/** Shows one entry of the history as two lines with two texts each. The server sends the style of each text. */
function HistoryRow({ item, defaultStyle }: Row) {
  const isNarrow = useIsNarrow();
  const text = (name: PointHistoryText, lineHeight: number, style?: TextStyle) => (
    <ServerText
      serverStyle={handleStyle(defaultStyle?.[name], item.style?.[name])}
      lineHeight={lineHeight}
      numberOfLines={isNarrow ? undefined : 1}
      style={style}
    >
      {item[name]}
    </ServerText>
  );
  return (
    <View accessible style={[styles.row, isNarrow && autoHeight]}>
      <View style={styles.line}>
        {text('title', 18, styles.left)}
        {text('value', 18)}
      </View>
      <View style={styles.line}>
        {text('description', 14, styles.left)}
        {text('subValue', 14)}
      </View>
    </View>
  );
}

const NoHistory = () => (
  <CachedImage
    accessibilityLabel="아직 모은 포인트가 없어요"
    source={getPictureSource('point/PointEmpty.png')}
    resizeMode="contain"
    style={styles.empty}
  />
);

const styles = StyleSheet.create({
  title: { marginHorizontal: 20, marginTop: 20, marginBottom: 4 },
  strip: { height: 5, backgroundColor: Colors.base.white },
  shadow:
    Platform.OS === 'android'
      ? { elevation: 3 }
      : {
          shadowColor: '#000000',
          shadowOpacity: 0.06,
          shadowRadius: 7,
          shadowOffset: { width: 1, height: 6 },
        },
  row: {
    height: 86,
    marginHorizontal: 20,
    justifyContent: 'center',
    gap: 8,
    borderBottomWidth: 1,
    borderBottomColor: Colors.base.grey200,
  },
  line: { flexDirection: 'row', gap: 16 },
  left: { flex: 1 },
  empty: { width: '100%', height: 152, marginTop: 40, marginBottom: 170 },
});
