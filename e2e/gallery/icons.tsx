/*
 * Draws every icon of the three shape collections in a grid, with its name below. The collections
 * are read when the module loads, so new shapes appear without a change here.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { compareShapes } from '@/ui/icons/compareShapes';
import { Icon } from '@/ui/icons/Icon';
import { iconShapes, type IconName } from '@/ui/icons/iconShapes';
import { reviewShapes } from '@/ui/icons/reviewShapes';
import { Typography } from '@/ui/text/Typography';

import type { Exhibit } from './exhibit';

const names = Object.keys(iconShapes) as IconName[];
/**
 * Pairs of a label and what `Icon` gets: a name for the shapes in `iconShapes`, and the shape
 * itself for the others. Labels are also React keys, so they must be unique across the
 * collections. If the last two share a name, the one from `compareShapes` wins.
 */
const all = [
  ...names.map((name) => [name, name] as const),
  ...Object.entries({ ...reviewShapes, ...compareShapes }),
];

export const icons: Exhibit[] = [
  {
    name: 'icons',
    // Each icon appears twice: in its default color with a label for screen readers, and in red,
    // to show whether it takes on a color.
    render: () => (
      <View style={styles.grid}>
        {all.map(([name, icon]) => (
          <View key={name} style={styles.cell}>
            <View style={styles.row}>
              <Icon name={icon} accessibilityLabel={name} />
              <Icon name={icon} color={Colors.primary.red_kavrin} />
            </View>
            <Typography.L8>{name}</Typography.L8>
          </View>
        ))}
      </View>
    ),
  },
];

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', padding: 8 },
  cell: { width: 74, height: 48, alignItems: 'center' },
  row: { flexDirection: 'row', gap: 4 },
});
