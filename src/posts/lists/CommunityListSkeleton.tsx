/*
 * Fills the place of a list with grey rows while its data loads. `type` selects one of two row
 * shapes, which share their styles, and the list repeats that shape with a divider under each row.
 * To a screen reader, the whole list is a single progress indicator.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { Skeleton } from '@/ui/layout/Placeholders';
import { Typography } from '@/ui/text/Typography';

import { RowDivider } from './listParts';
import { THUMBNAIL } from './postItemParts';

/**
 * Needs to be large enough to fill a tall screen. Rows that don't fit are cut off by `overflow:
 * 'hidden'` in `styles.list`.
 */
const ROW_COUNT = 20;

/**
 * The column stretches to the height of the row's content, and `space-between` spreads its lines
 * over it. Sizing the picture by `THUMBNAIL` ties it to the constant that `PostListRow` also uses
 * for its height.
 */
const PostSkeletonRow = () => (
  <View style={styles.row}>
    <View style={styles.column}>
      <Skeleton width={48} height={16} />
      <Skeleton width={170} height={16} />
      <Skeleton width={80} height={14} />
      <View style={styles.counters}>
        {(['view', 'like', 'comment'] as const).map((icon) => (
          <View key={icon} style={styles.counter}>
            <Icon name={icon} size={13} color={Colors.base.grey350} />
            <Typography.L10 color={Colors.base.grey350}>-</Typography.L10>
          </View>
        ))}
      </View>
    </View>
    <Skeleton {...THUMBNAIL} />
  </View>
);

/**
 * A radius of 27, half of the side of 54, makes the picture's placeholder a circle.
 */
const CafeSkeletonRow = () => (
  <View style={styles.row}>
    <Skeleton width={54} height={54} borderRadius={27} />
    <View style={styles.column}>
      <Skeleton width={120} height={16} />
      <Skeleton width={200} height={13} />
      <View style={styles.counter}>
        <Icon name="people" size={13} color={Colors.base.grey350} />
        <Skeleton width={36} height={11} />
      </View>
    </View>
  </View>
);

/** The grey placeholder for a list of posts or cafes while it loads. */
export function CommunityListSkeleton({ type = 'post' }: { type?: 'post' | 'forum' }) {
  // The name needs its capital letter, because JSX takes a lowercase tag for a built-in element.
  const Row = type === 'forum' ? CafeSkeletonRow : PostSkeletonRow;
  return (
    <View accessible role="progressbar" aria-label="불러오는 중" style={styles.list}>
      {Array.from({ length: ROW_COUNT }, (_, index) => (
        <View key={index}>
          <Row />
          <RowDivider />
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1, overflow: 'hidden', backgroundColor: Colors.base.white },
  row: { flexDirection: 'row', gap: 12, padding: 20, paddingBottom: 16 },
  column: { flex: 1, justifyContent: 'space-between' },
  counters: { flexDirection: 'row', gap: 10 },
  counter: { flexDirection: 'row', alignItems: 'center', gap: 4 },
});
