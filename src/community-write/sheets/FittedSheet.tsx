import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { HomeIndicatorSpace } from '@/ui/modals/HomeIndicatorSpace';
import { SelectSheetHeader } from '@/ui/modals/selectSheetParts';

type Props = { title: string; handleClose: () => void; children: ReactNode };

/** The content of a sheet that is only as high as its rows. */
export const FittedSheet = ({ children, ...header }: Props) => (
  <>
    <View style={styles.header}>
      <SelectSheetHeader {...header} />
    </View>
    <ScrollView bounces={false}>
      {children}
      <HomeIndicatorSpace />
    </ScrollView>
  </>
);

const styles = StyleSheet.create({
  header: { height: 52 },
  row: {
    minHeight: 56,
    paddingHorizontal: 20,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    borderTopWidth: 1,
    borderColor: Colors.base.grey200,
  },
});

/** The style of a row in a `FittedSheet`. */
export const sheetRow = styles.row;
