/*
 * Draws grey bars as placeholders while the balance and the history load. The rows can be shown
 * alone, or below the larger placeholder for the whole history, which reuses them.
 */
import { StyleSheet, View, type DimensionValue } from 'react-native';

import { Colors } from '@/core/theme';

const SkeletonBar = ({ width, height }: { width: DimensionValue; height: number }) => (
  <View style={[styles.bar, { width, height }]} />
);

/**
 * `accessible` joins the bars into one element, so a screen reader announces the label once. The
 * bars and their gap take 66 of the 117 points, centred.
 */
export const PointBalanceSkeleton = () => (
  <View accessible role="progressbar" aria-label="포인트 불러오는 중" style={styles.balance}>
    <SkeletonBar width="30%" height={20} />
    <SkeletonBar width="50%" height={36} />
  </View>
);

export const HistoryRowsSkeleton = () => (
  <View accessible role="progressbar" aria-label="내역 불러오는 중" style={styles.rows}>
    {[1, 2, 3, 4].map((row) => (
      <View key={row} style={styles.row}>
        <View style={styles.line}>
          <SkeletonBar width="53%" height={16} />
          <SkeletonBar width="20%" height={16} />
        </View>
        <View style={styles.line}>
          <SkeletonBar width="23%" height={12} />
          <SkeletonBar width="8%" height={12} />
        </View>
      </View>
    ))}
  </View>
);

/**
 * The outer view has no label and no padding, because the rows inside bring their own. What
 * doesn't fit the height is clipped.
 */
export const PointHistorySkeleton = () => (
  <View style={styles.history}>
    <View style={styles.top}>
      <SkeletonBar width="100%" height={52} />
      <SkeletonBar width="100%" height={70} />
      <SkeletonBar width="20%" height={12} />
    </View>
    <HistoryRowsSkeleton />
  </View>
);

/**
 * The fixed heights keep the layout steady: four rows of 86 take 344 points.
 */
const styles = StyleSheet.create({
  bar: { borderRadius: 4, backgroundColor: Colors.base.grey200 },
  balance: { height: 117, marginBottom: 10, paddingHorizontal: 20, justifyContent: 'center', gap: 10 },
  history: { flex: 1, overflow: 'hidden' },
  top: { paddingHorizontal: 20, gap: 10 },
  rows: { paddingHorizontal: 20 },
  row: { height: 86, justifyContent: 'center', gap: 10 },
  line: { flexDirection: 'row', justifyContent: 'space-between' },
});
