/*
 * Shows one button per filter and a single bottom sheet that all of them share. A tap on a button
 * stores its filter in the state and opens the sheet, which then lists the options of that filter.
 * The selection itself belongs to the parent: a tap on an option goes out through `setFilter`, and
 * the new state comes back in the props.
 */
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { BottomSheet, type BottomSheetHandle } from '@/ui/modals/BottomSheet';
import { Typography } from '@/ui/text/Typography';

import {
  NEW_SORTING_ITEM_LIST,
  type FilterChip,
  type ModelFilterKey,
  type FilterOptions,
} from './modelFilters';
import { OptionRow } from './OptionRow';
import { ResetFiltersButton } from './ResetFiltersButton';

type Props = FilterOptions & {
  setFilter: (key: ModelFilterKey, name: string) => void;
  /** Resets all filters. */
  refresh: () => void;
};

/** The buttons for the filters. Each button opens a sheet with the options of its filter. */
export function ModelFilterBar({ setFilter, refresh, ...options }: Props) {
  const sheet = useRef<BottomSheetHandle>(null);
  // Starts with the first filter because the sheet reads its label, key and options in every
  // render, even before a button is tapped.
  const [openedFilter, setOpenedFilter] = useState<FilterChip>(NEW_SORTING_ITEM_LIST[0]);

  function openSheet(chip: FilterChip): void {
    setOpenedFilter(chip);
    sheet.current?.open();
    logAction('filter_click', chip.label);
  }

  // Reports the tap and passes on only the name, so the parent decides what becomes of the
  // selection. The sheet is not closed here, so the user can tap several options in a row. The
  // name is also the React key, so it must be unique within a filter.
  function selectOption(name: string): void {
    logAction(`filter_${openedFilter.analyticsKey}_click`, name);
    setFilter(openedFilter.key, name);
  }

  return (
    <View style={styles.bar}>
      <View style={styles.chips}>
        {NEW_SORTING_ITEM_LIST.map((chip) => (
          <EventButton key={chip.key} style={styles.chip} onPress={() => openSheet(chip)}>
            <Typography.L12>{chip.label}</Typography.L12>
            <Icon name="arrow_down" size={12} color={Colors.base.grey600} />
          </EventButton>
        ))}
      </View>
      <ResetFiltersButton onPress={refresh} />
      <BottomSheet
        ref={sheet}
        accessibilityLabel={openedFilter.label}
        leftButtonText="확인"
        contents={() => (
          <ScrollView nestedScrollEnabled role="group" aria-label={openedFilter.label} style={styles.options}>
            {options[openedFilter.key].map((option, index) => (
              <OptionRow
                {...option}
                key={option.name}
                role="checkbox"
                isFirst={index === 0}
                onPress={() => selectOption(option.name)}
              />
            ))}
          </ScrollView>
        )}
      />
    </View>
  );
}

/**
 * The fixed height of `options` keeps the sheet equally tall for each filter; a longer list
 * scrolls inside it.
 */
const styles = StyleSheet.create({
  bar: { marginHorizontal: 20, marginBottom: 16, flexDirection: 'row', alignItems: 'center' },
  chips: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  chip: {
    height: 32,
    paddingLeft: 10,
    paddingRight: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    borderRadius: 16,
    backgroundColor: Colors.base.grey150,
  },
  options: { width: '100%', height: 374, marginTop: 20 },
});
