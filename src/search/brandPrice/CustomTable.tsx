import type { PropsWithChildren } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';

import { Colors } from '@/core/theme';

const ALIGNMENTS = { left: 'flex-start', center: 'center', right: 'flex-end' } as const;

type CellProps = PropsWithChildren<{
  /** Its share of the row. */
  percentage: number;
  align?: keyof typeof ALIGNMENTS;
  /** The margin to its left. */
  gap?: number;
}>;

/** A cell of a grade table. */
export const CustomTable = ({ percentage, align, gap, children }: CellProps) => (
  <View style={[styles.cell, { flex: percentage, alignItems: align && ALIGNMENTS[align], marginLeft: gap }]}>
    {children}
  </View>
);

export const Header = CustomTable;
export const Row = CustomTable;

export const HeaderWrapper = ({ style, ...rest }: ViewProps) => (
  <View {...rest} style={[styles.header, style]} />
);
export const RowWrapper = ({ style, ...rest }: ViewProps) => <View {...rest} style={[styles.row, style]} />;

const styles = StyleSheet.create({
  cell: { justifyContent: 'center' },
  header: {
    width: '100%',
    height: 34,
    flexDirection: 'row',
    borderTopWidth: 1,
    borderTopColor: Colors.base.grey350,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    paddingVertical: 16,
    borderTopWidth: 1,
    borderTopColor: Colors.base.grey250,
  },
});
