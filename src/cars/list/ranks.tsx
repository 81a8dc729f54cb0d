import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

/** The rank of a car, in the upper left corner of its picture. */
export const RankBadge = ({ rank }: { rank: number }) => (
  <View style={styles.badge}>
    <Icon name="rank_badge" />
    <Typography.L11 isBold color={Colors.base.white} style={styles.rank}>
      {rank}
    </Typography.L11>
  </View>
);

const DivisionWrapper = ({ children }: { children: ReactNode }) => (
  <View style={styles.strip}>{children}</View>
);

/** A grey strip between two rows, with the ranks of the next ten rows. After the row with index 9: "11 위 ~ 20 위". */
export const RankDivider = ({ index }: { index: number }) => (
  <DivisionWrapper>
    <Typography.L11 color={Colors.base.grey600}>
      {index + 2} 위 ~ {index + 11} 위
    </Typography.L11>
  </DivisionWrapper>
);

const styles = StyleSheet.create({
  // The icon has an empty border: 2.5 points at the top, and 3.5 points at the left. They are subtracted here.
  badge: { position: 'absolute', top: 20 - 2.5, left: -3.5, zIndex: 1 },
  rank: { position: 'absolute', top: 2, left: 0, right: 0, textAlign: 'center' },
  strip: {
    height: 30,
    justifyContent: 'center',
    paddingHorizontal: 20,
    backgroundColor: Colors.base.grey100,
  },
});
