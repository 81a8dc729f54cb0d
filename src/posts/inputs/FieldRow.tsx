import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { Colors } from '@/core/theme';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

const FieldLabel = ({ children }: { children: ReactNode }) => (
  <Typography.P14 color={Colors.base.grey600} style={styles.label}>
    {children}
  </Typography.P14>
);

type Props = {
  title: string;
  /** True if the row grows with its text. The label then stays beside the first line. */
  isMultiline?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** A row in the form of a post, with a label on the left and an input or a chosen value on the right. */
export const FieldRow = ({ title, isMultiline, style, children }: Props) => (
  <View
    style={[
      styles.row,
      isMultiline ? styles.multiline : styles.oneLine,
      style,
      useIsNarrow() && !isMultiline && styles.labelAbove,
    ]}
  >
    <FieldLabel>{title}</FieldLabel>
    {children}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', paddingHorizontal: 20, borderTopWidth: 1, borderColor: Colors.base.grey200 },
  oneLine: { height: 48, alignItems: 'center' },
  multiline: { minHeight: 52, paddingVertical: 12, alignItems: 'flex-start' },
  // If the user has enlarged the page, the label is above the input.
  labelAbove: { height: 'auto', flexDirection: 'column', alignItems: 'stretch', gap: 6, paddingVertical: 10 },
  label: { marginRight: 16, flexShrink: 0 },
});
