import type { PropsWithChildren } from 'react';
import { StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Typography } from '@/ui/text/Typography';

import type { FilterOption } from './modelFilters';

type Props = PropsWithChildren<
  FilterOption & { role: 'checkbox' | 'radio'; isFirst: boolean; onPress: () => void }
>;

/** An option in the sheet of a filter or of the sort order. The children appear at the right end of the row. */
export const OptionRow = ({ name, isSelected, role, isFirst, onPress, children }: Props) => (
  <EventButton
    accessibilityRole={role}
    aria-checked={isSelected}
    style={[styles.row, !isFirst && styles.line]}
    onPress={onPress}
  >
    <Typography.L14 color={isSelected ? Colors.primary.red_kavrin : Colors.base.black}>{name}</Typography.L14>
    {children}
  </EventButton>
);

const styles = StyleSheet.create({
  row: {
    height: 52,
    paddingHorizontal: 4,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  line: { borderTopWidth: 1, borderTopColor: Colors.base.grey200 },
});
