import type { PropsWithChildren } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';

import { Colors } from '@/core/theme';
import { stacked, useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

const ALIGNMENTS = { left: 'flex-start', center: 'center', right: 'flex-end' } as const;

type CellProps = PropsWithChildren<{
  /** The width of the cell, relative to the other cells of the row. */
  percentage: number;
  align?: keyof typeof ALIGNMENTS;
  gap?: number;
  name?: string;
}>;

/**
 * A cell of a table. If the user has enlarged the page in the browser, the columns don't fit beside each other. Then
 * each cell has its own line, which begins with the name of the column.
 */
export function CustomTable({ percentage, align, gap, name, children }: CellProps) {
  if (useIsNarrow()) {
    return (
      <View style={name ? styles.line : styles.whole}>
        {!!name && (
          <Typography.L11 color={Colors.base.grey600} style={styles.name}>
            {name}
          </Typography.L11>
        )}
        {children}
      </View>
    );
  }
  return (
    <View
      style={[styles.cell, { flex: percentage, alignItems: align && ALIGNMENTS[align], marginLeft: gap }]}
    >
      {children}
    </View>
  );
}

export const Header = CustomTable;
export const Row = CustomTable;

export const HeaderWrapper = ({ style, ...rest }: ViewProps) => (
  <View {...rest} style={[styles.header, style]} />
);
export const RowWrapper = ({ style, ...rest }: ViewProps) => (
  <View {...rest} style={[styles.row, useIsNarrow() && stacked, style]} />
);

const styles = StyleSheet.create({
  cell: { justifyContent: 'center' },
  whole: { width: '100%' },
  line: { width: '100%', flexDirection: 'row', alignItems: 'center', columnGap: 6 },
  name: { flex: 1 },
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
