import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

/** A text in place of an empty list. It is centred in the remaining space of its parent, or in the given height. */
export const EmptyListNotice = ({ text, height }: { text: string; height?: number }) => (
  <View style={[styles.area, height === undefined ? styles.fill : { height }]}>
    <Typography.P14 color={Colors.base.grey600}>{text}</Typography.P14>
  </View>
);

const styles = StyleSheet.create({
  area: { alignItems: 'center', justifyContent: 'center' },
  fill: { flex: 1 },
});
