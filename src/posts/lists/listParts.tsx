import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { Typography } from '@/ui/text/Typography';

export const RowDivider = () => <SectionDivider height={1} fillColor={Colors.base.grey200} />;

export const EmptyListMessage = ({ children }: { children: string }) => (
  <View style={styles.empty}>
    <Typography.P14 color={Colors.base.grey600}>{children}</Typography.P14>
  </View>
);

const styles = StyleSheet.create({ empty: { height: 82, alignItems: 'center', justifyContent: 'center' } });
