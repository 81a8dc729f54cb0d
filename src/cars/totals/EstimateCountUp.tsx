/*
 * Draws a bordered box with a caption and a number that climbs to the loaded estimate total. The
 * query hook yields 0 until its data arrives, `getCountsOrEmpty` turns that 0 into an empty
 * object, and `useCountUp` therefore receives undefined and waits.
 */
import { StyleSheet, View } from 'react-native';

import { addComma } from '@/core/format';
import { Colors, colorTheme } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

import { getCountsOrEmpty, useFetchConsultingCount } from './consultingCount';
import { useCountUp } from './useCountUp';

/** Shows how many estimates have been calculated so far. The number counts up when it appears. */
export function EstimateCountUp() {
  const totals = getCountsOrEmpty(useFetchConsultingCount());
  // The 10 is the interval in milliseconds. While the total is undefined, the count stays at
  // 10,000.
  const count = useCountUp(totals.estimate_request_total_count, 10);
  return (
    <View style={styles.box}>
      <Typography.L12 color={Colors.base.grey600}>누적 견적 계산</Typography.L12>
      <Typography.H24 style={styles.count}>{`${addComma(count)}건`}</Typography.H24>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    width: '100%',
    height: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: colorTheme.base.grey250,
    borderRadius: 12,
    backgroundColor: Colors.base.white,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.08)',
  },
  count: { marginTop: 2, fontVariant: ['tabular-nums'] },
});
