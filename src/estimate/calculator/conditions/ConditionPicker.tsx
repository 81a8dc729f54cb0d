/*
 * Lays out the choices for one condition as a radio group, with a label row above it. The parent
 * owns the selection: a press goes from `ConditionButton` to `onSelect`, and the new value comes
 * back as `selection`. The only state kept here is whether the explanation is open.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { useColumnCount } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { Typography } from '@/ui/text/Typography';

import { EstimateInfoModal } from '../EstimateInfoModal';
import { ConditionButton } from './ConditionButton';

/**
 * The values in `choices` must differ, and null may occur only once, because each value is also
 * the React key of its cell. `formatValue` is not called for null. If `selection` is not among the
 * choices, no button is checked.
 */
type Props = {
  label: string;
  explanation: string;
  note?: string;
  /** The selected value with its amount in won, shown at the right of the label. */
  summary?: string;
  /** Null leaves a cell of the grid empty. */
  choices: readonly (number | null)[];
  formatValue: (value: number) => string;
  selection: number;
  columns?: number;
  isBlueTheme?: boolean;
  onSelect: (value: number) => void;
};

/**
 * Horizontal space between two buttons. The grid has no `gap` style: this space is what the button
 * widths leave over, and `space-between` distributes it.
 */
const GAP = 8;

/** A grid of buttons that selects one condition of the purchase. A tap on the label above it opens an explanation. */
export function ConditionPicker({
  label,
  explanation,
  note,
  summary,
  choices,
  formatValue,
  selection,
  columns = 3,
  isBlueTheme,
  onSelect,
}: Props) {
  const [isExplanationOpen, setIsExplanationOpen] = useState(false);
  const columnCount = useColumnCount(columns);
  // Uses `columnCount`, which can differ from the requested `columns`. With a width of 320 and
  // three columns, a button is (320 - 16) / 3 = 101.3 wide, and the remaining 16 form two gaps of
  // 8. Wider buttons would push the last one of each row onto the next line.
  const buttonWidth = (useScreenSize(true).width - GAP * (columnCount - 1)) / columnCount;
  return (
    <View>
      <Pressable role="button" style={styles.labelRow} onPress={() => setIsExplanationOpen(true)}>
        <View style={styles.label}>
          <Typography.L14>{label}</Typography.L14>
          <Icon name="info" size={16} accessibilityLabel="설명" />
          {!!note && <Typography.L10 color={Colors.base.grey600}>{note}</Typography.L10>}
        </View>
        {!!summary && (
          <Typography.L13 isBold style={styles.summary}>
            {summary}
          </Typography.L13>
        )}
      </Pressable>
      <View role="radiogroup" aria-label={label} style={styles.grid}>
        {choices.map((value) => (
          <ConditionButton
            key={String(value)}
            value={value}
            buttonWidth={buttonWidth}
            buttonText={value === null ? '' : formatValue(value)}
            isSelected={value === selection}
            isBlueTheme={isBlueTheme}
            onPress={(choice) => onSelect(choice.value)}
          />
        ))}
      </View>
      <EstimateInfoModal
        title={label}
        content={explanation}
        isVisible={isExplanationOpen}
        handleClose={() => setIsExplanationOpen(false)}
      />
    </View>
  );
}

/**
 * `marginLeft: 'auto'` keeps the summary at the right edge, even if it wraps below a long label.
 * Because of `space-between`, a last row with two cells puts them at opposite edges.
 */
const styles = StyleSheet.create({
  labelRow: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    paddingTop: 12,
    paddingBottom: 17,
  },
  label: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  summary: { marginLeft: 'auto' },
  grid: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between' },
});
