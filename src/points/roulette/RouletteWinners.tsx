import { StyleSheet, View } from 'react-native';

import { addComma, formatTime } from '@/core/format';
import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { autoHeight, useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import type { RouletteWinner } from '../types';

const accent = Colors.primary.red_kavrin;

/** Lists the latest winners of the roulette. */
export function RouletteWinners({ winners }: { winners: RouletteWinner[] | undefined }) {
  const isNarrow = useIsNarrow();
  return (
    <View style={styles.section}>
      <Typography.H20 role="heading" style={styles.title}>
        실시간 당첨현황
      </Typography.H20>
      {winners?.map(({ created_at, nickname, point, point_mode }, index) => (
        <View
          key={`${created_at}-${index}`}
          accessible
          style={[styles.row, index % 2 === 1 && styles.shaded, isNarrow && [wrapped, autoHeight]]}
        >
          <Typography.L12 color={Colors.base.grey400}>{formatTime(created_at, 'HH:mm')}</Typography.L12>
          <Typography.L14 isBold numberOfLines={1} style={[styles.name, isNarrow && styles.firstLine]}>
            {nickname}
          </Typography.L14>
          <Typography.L14 isBold color={accent}>
            {isEmpty(point) ? '-' : `${addComma(point)} P`}
          </Typography.L14>
          <Typography.L10 isBold color={accent} style={styles.mode}>
            {point_mode === 'BOOST' && 'BOOST'}
          </Typography.L10>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { paddingVertical: 32, paddingHorizontal: 16 },
  title: { marginBottom: 16, textAlign: 'center' },
  row: {
    height: 44,
    paddingHorizontal: 12,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 10,
    borderRadius: 8,
  },
  shaded: { backgroundColor: Colors.base.grey100 },
  name: { flex: 1 },
  firstLine: { flexBasis: '60%' },
  mode: { width: 36, textAlign: 'right' },
});
