import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import type { EventDescriptor } from '@/core/analytics/eventLog';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

/** On the pages after this one, a press on a page number sends no analytics event. */
const LAST_REPORTED_PAGE = 5;

type Props = {
  totalItem?: number;
  currentPage: number;
  movePagination: (page: number) => void;
  itemPerPage?: number;
  /** How many page numbers are shown at a time. The arrows lead to the next or previous group of page numbers. */
  showPageCount?: number;
  /** Returns the analytics event for a page number. `position` is its position in the group, from 1. */
  event?: (position: number) => EventDescriptor | undefined;
};

/** The page numbers under a list. They are not shown if the list has fewer items than one page. */
export const PageNavigator = memo(function PageNavigator({
  totalItem = 0,
  currentPage,
  movePagination,
  itemPerPage = 30,
  showPageCount = 5,
  event = () => undefined,
}: Props) {
  const isNarrow = useIsNarrow();
  if (totalItem < itemPerPage) return <View style={styles.empty} />;

  const pageCount = Math.ceil(totalItem / itemPerPage);
  const group = Math.ceil(currentPage / showPageCount);
  const pagesBeforeGroup = (group - 1) * showPageCount;
  const firstPageOfPreviousGroup = pagesBeforeGroup - showPageCount + 1;
  const firstPageOfNextGroup = pagesBeforeGroup + showPageCount + 1;
  const positions = Array.from({ length: showPageCount }, (_, index) => index + 1);
  const getEvents = (position: number) => {
    const descriptor = currentPage <= LAST_REPORTED_PAGE ? event(position) : undefined;
    return descriptor && [descriptor];
  };

  return (
    <View style={styles.frame}>
      <View style={[styles.bar, isNarrow && styles.wideBar]}>
        <PageGroupArrow
          direction="left"
          isActive={group > 1}
          onPress={() => movePagination(firstPageOfPreviousGroup)}
        />
        <View style={[styles.links, isNarrow && styles.wideLinks]}>
          {/* An empty box before and after the numbers keeps them away from the arrows. */}
          {!isNarrow && <View style={styles.box} />}
          {positions
            .filter((position) => pagesBeforeGroup + position <= pageCount)
            .map((position) => {
              const page = pagesBeforeGroup + position;
              const isCurrent = page === currentPage;
              return (
                <EventButton
                  key={page}
                  accessibilityLabel={`${page}페이지`}
                  accessibilityState={{ selected: isCurrent }}
                  aria-current={isCurrent ? 'page' : undefined}
                  events={getEvents(position)}
                  style={[styles.box, isCurrent && styles.current]}
                  onPress={() => movePagination(page)}
                >
                  <Typography.L12 isBold color={isCurrent ? Colors.base.white : Colors.base.grey350}>
                    {page}
                  </Typography.L12>
                </EventButton>
              );
            })}
          {!isNarrow && <View style={styles.box} />}
        </View>
        <PageGroupArrow
          direction="right"
          isActive={firstPageOfNextGroup <= pageCount}
          onPress={() => movePagination(firstPageOfNextGroup)}
        />
      </View>
    </View>
  );
});

type PageGroupArrowProps = { direction: 'left' | 'right'; isActive: boolean; onPress: () => void };

/** Leads to the previous or the next group of page numbers. */
const PageGroupArrow = ({ direction, isActive, onPress }: PageGroupArrowProps) => (
  <EventButton
    accessibilityLabel={direction === 'left' ? '이전 페이지 목록' : '다음 페이지 목록'}
    disabled={!isActive}
    hitSlop={hitSlop10}
    onPress={onPress}
  >
    <Icon name={`arrow_${direction}`} color={isActive ? Colors.base.black : Colors.base.grey400} />
  </EventButton>
);

const styles = StyleSheet.create({
  empty: { width: '100%', backgroundColor: Colors.base.white },
  frame: { backgroundColor: Colors.base.white },
  bar: {
    height: 30,
    marginTop: 16,
    marginHorizontal: 20,
    marginBottom: 76,
    flexDirection: 'row',
    alignItems: 'center',
  },
  wideBar: { marginHorizontal: 8 },
  links: { flex: 1, flexDirection: 'row', justifyContent: 'space-around', marginHorizontal: 20 },
  wideLinks: { marginHorizontal: 0 },
  box: { minWidth: 24, height: 24, alignItems: 'center', justifyContent: 'center', borderRadius: 4 },
  current: { backgroundColor: Colors.primary.red_kavrin },
});
