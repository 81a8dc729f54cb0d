/*
 * Draws one radio button for each entry of `list` and leaves the state to the parent: a press only
 * reports the entry, and the mark moves once the parent passes a new `checked`.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

type Props<Value> = {
  /**
   * Compared with `===`, so an object must be the same instance as the one in `list`.
   */
  checked: Value;
  list: readonly { value: Value; label: string }[];
  /**
   * Not called for the button that is already checked.
   */
  handleRadioClick: (index: number, value: Value, label: string) => void;
  accessibilityLabel?: string;
};

/** Radio buttons in a row. */
export function RadioGroup<Value>({ checked, list, handleRadioClick, accessibilityLabel }: Props<Value>) {
  // If the layout is narrow, the buttons keep their own width and wrap. Otherwise they share the
  // row equally.
  const isNarrow = useIsNarrow();
  return (
    <View
      role="radiogroup"
      aria-label={accessibilityLabel}
      style={[styles.group, isNarrow && styles.wrapped]}
    >
      {list.map(({ value, label }, index) => {
        const isChecked = value === checked;
        return (
          <Pressable
            key={label}
            role="radio"
            aria-checked={isChecked}
            style={[styles.item, !isNarrow && styles.share]}
            onPress={isChecked ? undefined : () => handleRadioClick(index, value, label)}
          >
            <View style={[styles.mark, isChecked && styles.filled]} />
            <Typography.L14 isBold={isChecked}>{label}</Typography.L14>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * The checked mark is just a thicker border: 20 - 2 * 6 leaves a centre 8 wide, and the outer size
 * stays the same.
 */
const styles = StyleSheet.create({
  group: { flexDirection: 'row' },
  wrapped: { flexWrap: 'wrap', columnGap: 16 },
  item: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 10, paddingLeft: 3 },
  share: { flex: 1 },
  mark: { width: 20, height: 20, borderRadius: 10, borderWidth: 1, borderColor: Colors.base.grey350 },
  filled: { borderWidth: 6, borderColor: Colors.primary.red_kavrin },
});
