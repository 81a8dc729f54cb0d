import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { RowContainer, Skeleton, SkeletonImage } from '@/ui/layout/Placeholders';
import { SectionDivider } from '@/ui/layout/SectionDivider';

/** The placeholder for the car and its options while they load. */
export const CalculatorSkeleton = () => (
  <View aria-busy style={styles.screen}>
    <RowContainer style={styles.row}>
      <View style={styles.names}>
        <Skeleton width={130} height={14} />
        <Skeleton width={180} height={20} />
        <Skeleton width={90} height={20} />
      </View>
      <SkeletonImage width={100} height={60} />
    </RowContainer>
    <View style={styles.options}>
      {Array.from({ length: 5 }, (_, row) => (
        <RowContainer key={row} style={styles.row}>
          <Skeleton width={150} height={16} />
          <Skeleton width={70} height={16} />
        </RowContainer>
      ))}
    </View>
    <SectionDivider />
  </View>
);

const styles = StyleSheet.create({
  screen: { flex: 1, gap: 30, paddingTop: 24, backgroundColor: Colors.base.white },
  row: { alignItems: 'center', justifyContent: 'space-between', marginHorizontal: 20 },
  names: { gap: 8 },
  options: { gap: 24 },
});
