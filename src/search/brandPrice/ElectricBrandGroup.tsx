import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { countGrades } from './modelFilters';
import type { ElectricVehicleItemInterface } from './types';

/** The header of one brand in the list of electric cars. The next rows of the list are the grades of this brand. */
export function ElectricBrandGroup({
  elctricVehicleData,
}: {
  elctricVehicleData: ElectricVehicleItemInterface;
}) {
  const { brand, logo_url } = elctricVehicleData;
  return (
    <View style={styles.header}>
      <CachedImage source={{ uri: logo_url }} resizeMode="contain" style={styles.logo} />
      <Typography.H16 role="heading" style={styles.name}>
        {brand}
      </Typography.H16>
      <Typography.L12 color={Colors.base.grey600}>+{countGrades(elctricVehicleData)}개 차량</Typography.L12>
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    height: 56,
    marginTop: 32,
    paddingHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    borderRadius: 8,
    backgroundColor: Colors.base.grey100,
  },
  logo: { width: 40, height: 26 },
  name: { flex: 1 },
});
