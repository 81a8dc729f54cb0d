import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';

import { useIsNarrow } from '@/ui/layout/useIsNarrow';

import { CustomTable } from './CustomTable';

/** An imported brand's table has a fourth column, and so narrower ones. */
type Props = PropsWithChildren<{ isImported: boolean }>;

const COLUMN_GAP = 20;
export const getListPriceGap = (isImported: boolean) => (isImported ? 8 : 36);

export const GradeTitleTable = ({ isImported, children }: Props) => (
  <CustomTable percentage={isImported ? 40 : 50} align="left">
    {children}
  </CustomTable>
);

type InfoProps = Props & { name?: string; gap?: number };

export const GradeInfoTable = ({ isImported, name, gap = COLUMN_GAP, children }: InfoProps) => (
  <CustomTable percentage={isImported ? 23 : 25} align="center" gap={gap} name={name}>
    {useIsNarrow() ? children : <View style={styles.wide}>{children}</View>}
  </CustomTable>
);

const styles = StyleSheet.create({
  // On a narrow phone a long amount reaches into the gaps instead of breaking.
  wide: { alignSelf: 'stretch', marginHorizontal: -COLUMN_GAP / 2, alignItems: 'center' },
});
