/*
 * Shows the running total of estimates and a search button above the scrolling home page. Each
 * button navigates and then logs its click. The total comes from a query and passes through a
 * counting hook in a component of its own, so the frequent steps of the animation don't render the
 * whole bar again.
 */
import { StyleSheet, View } from 'react-native';

import { getCountsOrEmpty, useFetchConsultingCount } from '@/cars/totals/consultingCount';
import { useCountUp } from '@/cars/totals/useCountUp';
import { logAction } from '@/core/analytics/logAction';
import { addComma } from '@/core/format';
import { navigate } from '@/core/navigation/navigation';
import { INTEGRATED_DATA, KEYWORD_SEARCH } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { SearchButton } from '@/ui/buttons/SearchButton';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { SIGN_UP_BANNER_HEIGHT } from './SignUpBanner';

/**
 * The home page uses this as its top padding too, so that its first section doesn't start behind
 * the bar.
 */
export const TOP_BAR_HEIGHT = 50;
/** Milliseconds from one step of the counting number to the next. */
const COUNT_UP_INTERVAL = 5;

function openServiceTotals(): void {
  navigate(INTEGRATED_DATA, { from: 'home' });
  logAction('home_data_click', '누적 데이터');
}

function openSearch(): void {
  navigate(KEYWORD_SEARCH, { from: 'home' });
  logAction('keywordsearch_click', '홈탭 검색', { from: 'home' });
}

/** The bar at the top of the home screen. The page scrolls behind it. */
export function HomeTopBar({ isHasTopBanner }: { isHasTopBanner: boolean }) {
  // The bar is positioned absolutely and so isn't pushed down by the banner. Its `top` has to make
  // up for that: 56 with the banner, 0 without it.
  return (
    <View style={[styles.bar, { top: isHasTopBanner ? SIGN_UP_BANNER_HEIGHT : 0 }]}>
      <EventButton style={[styles.counter, useIsNarrow() && styles.stacked]} onPress={openServiceTotals}>
        <Typography.L12 color={Colors.base.grey600}>누적 견적 계산</Typography.L12>
        <EstimateCount />
      </EventButton>
      <SearchButton onPress={openSearch} />
    </View>
  );
}

/** Counts up to the number of all estimates so far. At each step, only this component renders. */
function EstimateCount() {
  const { estimate_request_total_count: total } = getCountsOrEmpty(useFetchConsultingCount());
  const count = useCountUp(total, COUNT_UP_INTERVAL);
  return <Typography.H16 style={styles.count}>{`${addComma(count)} 건`}</Typography.H16>;
}

/**
 * `stacked` comes after `counter` in the style array, so it replaces the direction, alignment and
 * gap but keeps the padding. Tabular figures have equal widths, which keeps the number from
 * jittering while it counts.
 */
const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    zIndex: 1,
    height: TOP_BAR_HEIGHT,
    flexDirection: 'row',
    backgroundColor: Colors.base.white,
  },
  counter: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 24 },
  stacked: { flexDirection: 'column', alignItems: 'flex-start', justifyContent: 'center', gap: 0 },
  count: { fontVariant: ['tabular-nums'] },
});
