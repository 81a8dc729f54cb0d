import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

/** Stands in the middle of the room that a list would take: all that is left, or the given height. */
export const EmptyListNotice = ({ text, height }: { text: string; height?: number }) => (
  <View style={[styles.room, height === undefined ? styles.fill : { height }]}>
    <Typography.P14 color={Colors.base.grey600}>{text}</Typography.P14>
  </View>
);

const styles = StyleSheet.create({
  room: { alignItems: 'center', justifyContent: 'center' },
  fill: { flex: 1 },
});
