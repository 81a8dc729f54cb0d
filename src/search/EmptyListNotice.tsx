import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

/** Stands in the middle of the room that a list would take. */
export const EmptyListNotice = ({ text }: { text: string }) => (
  <View style={styles.room}>
    <Typography.P14 color={Colors.base.grey600}>{text}</Typography.P14>
  </View>
);

const styles = StyleSheet.create({ room: { flex: 1, alignItems: 'center', justifyContent: 'center' } });
