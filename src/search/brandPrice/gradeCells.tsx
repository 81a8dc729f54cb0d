import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';

import { useIsNarrow } from '@/ui/layout/useIsNarrow';

import { CustomTable } from './CustomTable';

type Props = PropsWithChildren<{
  /** The table of an imported brand has one more column, so its columns are narrower. */
  isImported: boolean;
}>;

const COLUMN_GAP = 20;

export const getListPriceGap = (isImported: boolean) => (isImported ? 8 : 36);

/** The first cell of a row, with the name of the grade. */
export const GradeTitleTable = ({ isImported, children }: Props) => (
  <CustomTable percentage={isImported ? 40 : 50} align="left">
    {children}
  </CustomTable>
);

type InfoProps = Props & { name?: string; gap?: number };

/** A cell with the price or with a discount. It follows the cell with the name of the grade. */
export const GradeInfoTable = ({ isImported, name, gap = COLUMN_GAP, children }: InfoProps) => (
  <CustomTable percentage={isImported ? 23 : 25} align="center" gap={gap} name={name}>
    {useIsNarrow() ? children : <View style={styles.wide}>{children}</View>}
  </CustomTable>
);

const styles = StyleSheet.create({
  // On a narrow phone, a long amount would break into two lines. These margins let it use half of the gap on each side.
  wide: { alignSelf: 'stretch', marginHorizontal: -COLUMN_GAP / 2, alignItems: 'center' },
});
