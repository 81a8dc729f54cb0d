/*
 * Shows the groups of `OPTION_GROUPS`, with a checkbox for each option. The selection belongs to
 * the caller: `selectedList` decides which boxes are checked, and a press only calls
 * `handleOptionPress`. Options are matched by name, not by ID, so two options with the same name
 * would be checked together, even in different groups.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { mappingArrElements } from '@/core/utils';
import { EventButton } from '@/ui/buttons/EventButton';
import { CheckBox } from '@/ui/inputs/CheckBox';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { OPTION_GROUPS } from '../options';
import type { Choice } from '../types';

/**
 * The handler is called in the same way for checking and unchecking, so the caller has to find out
 * from its own list which of the two is meant.
 */
type Props = {
  selectedList: readonly Choice[];
  handleOptionPress: (target: 'optionList', name: string, groupTitle: string) => void;
};

/**
 * Derived from `OPTION_GROUPS`, so a whole group can be spread into the props.
 */
type GroupProps = Props & (typeof OPTION_GROUPS)[number];

/** One group of options, with a checkbox for each. */
const OptionChecklistGroup = ({ title, options, selectedList, handleOptionPress }: GroupProps) => (
  <View role="group" aria-label={title}>
    <Typography.H14 role="heading">{title}</Typography.H14>
    <View style={styles.rows}>
      {mappingArrElements(options, useIsNarrow() ? 1 : 2).map((row, index) => (
        <View key={index} style={styles.row}>
          {row.map(([id, name]) => (
            <EventButton
              key={id}
              accessibilityRole="checkbox"
              aria-checked={selectedList.includes(name)}
              style={styles.cell}
              onPress={() => handleOptionPress('optionList', name, title)}
            >
              <CheckBox isChecked={selectedList.includes(name)} text={name} />
            </EventButton>
          ))}
        </View>
      ))}
    </View>
  </View>
);

/** All options that a car can have, as checkboxes in groups. */
export const OptionChecklist = (props: Props) => (
  <View>
    <Typography.H16 role="heading">세부 옵션</Typography.H16>
    <View style={styles.groups}>
      {OPTION_GROUPS.map((group) => (
        <OptionChecklistGroup {...props} {...group} key={group.title} />
      ))}
    </View>
  </View>
);

/**
 * Each row draws only its bottom line, and `rows` adds the one at the top, so no line is doubled.
 * Two cells in a row share its width equally, and a single cell fills it.
 */
const styles = StyleSheet.create({
  groups: { marginTop: 24, gap: 42 },
  rows: { marginTop: 16, borderTopWidth: 1, borderTopColor: Colors.base.grey200 },
  row: { flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: Colors.base.grey200 },
  cell: { flex: 1, paddingVertical: 12, justifyContent: 'center' },
});
