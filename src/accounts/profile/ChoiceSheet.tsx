/*
 * Renders a title bar with a close button above a scrollable radio list, and keeps no selection of
 * its own. The caller passes in `selectedLabel`, which marks a row and decides how far the list
 * scrolls once its content has a size. A tap passes the whole row to `onChoose` and then calls
 * `onClose`, so storing the choice and removing the sheet are up to the caller.
 */
import { use, useRef } from 'react';
import { Platform, Pressable, ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { Colors } from '@/core/theme';
import { CloseIconButton } from '@/ui/buttons/CloseIconButton';
import { Icon } from '@/ui/icons/Icon';
import { useModalTitleId } from '@/ui/modals/ModalLayer';
import { Typography } from '@/ui/text/Typography';

/**
 * The row style uses the same constant, so an index times this height is the scroll offset of that
 * row.
 */
const ROW_HEIGHT = 60;
/** How many rows are visible above the selected row when the sheet opens. */
const ROWS_ABOVE_SELECTED = 3;

type Props<Row> = {
  title: string;
  /**
   * The labels must be unique: they serve as React keys and decide which row is selected.
   */
  rows: readonly Row[];
  selectedLabel: string | undefined;
  onChoose: (row: Row) => void;
  onClose: () => void;
};

/** The content of a bottom sheet that shows a list of choices. A tap on a row chooses it and closes the sheet. */
export function ChoiceSheet<Row extends { label: string }>({
  title,
  rows,
  selectedLabel,
  onChoose,
  onClose,
}: Props<Row>) {
  const scrollView = useRef<ScrollViewInstance>(null);
  const insets = use(SafeAreaInsetsContext);
  // `insets` is null without a provider, and then no spacer is added below the last row.
  const hasHomeIndicator = Platform.OS !== 'android' && !!insets?.bottom;

  function scrollToSelectedRow(): void {
    const selectedIndex = rows.findIndex(({ label }) => label === selectedLabel);
    // With row 10 selected, row 7 comes first and the offset is 7 * 60 = 420. Rows 0 to 3 need no
    // scrolling, and neither does an unknown label: its index of -1 gives -4.
    const firstVisibleIndex = selectedIndex - ROWS_ABOVE_SELECTED;
    if (firstVisibleIndex > 0)
      scrollView.current?.scrollTo({ y: firstVisibleIndex * ROW_HEIGHT, animated: false });
  }

  return (
    <>
      <View style={styles.header}>
        <Typography.H16 nativeID={useModalTitleId()} accessibilityRole="header">
          {title}
        </Typography.H16>
        <View style={styles.close}>
          <CloseIconButton handleClick={() => onClose()} />
        </View>
      </View>
      <ScrollView
        ref={scrollView}
        role="radiogroup"
        aria-label={title}
        onContentSizeChange={scrollToSelectedRow}
      >
        {rows.map((row) => {
          const isSelected = row.label === selectedLabel;
          return (
            <Pressable
              key={row.label}
              role="radio"
              aria-checked={isSelected}
              style={[styles.row, isSelected && styles.selected]}
              onPress={() => {
                onChoose(row);
                onClose();
              }}
            >
              <Typography.L14 isBold={isSelected} color={isSelected ? Colors.primary.red_kavrin : undefined}>
                {row.label}
              </Typography.L14>
              <View style={!isSelected && styles.unseen}>
                <Icon name="check" size={20} color={Colors.primary.red_kavrin} />
              </View>
            </Pressable>
          );
        })}
        {hasHomeIndicator && <View style={styles.homeIndicator} />}
      </ScrollView>
    </>
  );
}

/**
 * The close button is positioned absolutely, so it takes no space in the header and the title
 * stays centred.
 */
const styles = StyleSheet.create({
  header: { height: 52, alignItems: 'center', justifyContent: 'center' },
  close: { position: 'absolute', top: 14, right: 20 },
  row: {
    height: ROW_HEIGHT,
    paddingHorizontal: 20,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderTopWidth: 1,
    borderTopColor: Colors.base.grey200,
  },
  selected: { backgroundColor: '#fdebeb' },
  unseen: { opacity: 0 },
  homeIndicator: { height: 30, backgroundColor: Colors.base.white },
});
