/*
 * Splits label and value pairs into a list of labels and a list of values, and draws both with the
 * same row component, so that the columns line up by position.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

/** Each column has a label above its value. */
type Props = { columns: [label: string, value: string][] };

/** A table with two rows: the labels, and below them the values. */
export function ConsentTable({ columns }: Props) {
  return (
    <View role="table" style={styles.table}>
      <Row cells={columns.map(([label]) => label)} isHeader />
      <Row cells={columns.map(([, value]) => value)} />
    </View>
  );
}

/**
 * The text of a cell is also its React key, so the texts within one row must differ.
 */
function Row({ cells, isHeader }: { cells: string[]; isHeader?: boolean }) {
  return (
    <View role="row" style={[styles.row, isHeader && styles.header]}>
      {cells.map((text) => (
        <View key={text} role={isHeader ? 'columnheader' : 'cell'} style={styles.cell}>
          <Typography.P11 color={Colors.base.grey700} style={styles.text}>
            {text}
          </Typography.P11>
        </View>
      ))}
    </View>
  );
}

/**
 * The table draws the top and left edges, and the cells their right and bottom ones. Neighbours
 * therefore share one line instead of doubling it.
 */
const borderColor = Colors.base.grey300;

const styles = StyleSheet.create({
  table: { borderTopWidth: 1, borderLeftWidth: 1, borderColor },
  row: { flexDirection: 'row' },
  header: { backgroundColor: Colors.base.grey100 },
  cell: {
    flex: 1,
    padding: 10,
    justifyContent: 'center',
    borderRightWidth: 1,
    borderBottomWidth: 1,
    borderColor,
  },
  text: { textAlign: 'center' },
});
