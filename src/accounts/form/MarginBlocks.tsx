import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

type Props = { children?: ReactNode };

/** A row of a form with space below. The last row has more space, and needs `isBottom`. */
export function MarginBottomBlock({ isBottom = false, children }: Props & { isBottom?: boolean }) {
  return <View style={isBottom ? styles.lastRow : styles.row}>{children}</View>;
}

/**
 * A row with less space below than `MarginBottomBlock`, for a text field that belongs together with the field below it.
 * Without children, it is only a small gap.
 */
export function MarginBlockWithInput({ children }: Props) {
  return <View style={styles.input}>{children}</View>;
}

const styles = StyleSheet.create({
  row: { marginBottom: 24 },
  lastRow: { marginBottom: 41 },
  input: { marginBottom: 8 },
});
