import { Pressable, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

type Props<Value> = {
  checked: Value;
  list: readonly { value: Value; label: string }[];
  handleRadioClick: (index: number, value: Value, label: string) => void;
  accessibilityLabel?: string;
};

/** Choices side by side, of which exactly one holds. */
export function RadioGroup<Value>({ checked, list, handleRadioClick, accessibilityLabel }: Props<Value>) {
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
          <View key={label} style={[styles.item, !isNarrow && styles.share]}>
            <Pressable
              role="radio"
              aria-label={label}
              aria-checked={isChecked}
              style={styles.target}
              onPress={isChecked ? undefined : () => handleRadioClick(index, value, label)}
            >
              <View style={[styles.mark, isChecked && styles.filled]} />
            </Pressable>
            <Typography.L14 aria-hidden isBold={isChecked}>
              {label}
            </Typography.L14>
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  group: { flexDirection: 'row' },
  wrapped: { flexWrap: 'wrap', columnGap: 16 },
  item: { flexDirection: 'row', alignItems: 'center' },
  share: { flex: 1 },
  // Larger than the mark, which is too small for a finger.
  target: { padding: 10, marginLeft: -7 },
  mark: { width: 20, height: 20, borderRadius: 10, borderWidth: 1, borderColor: Colors.base.grey350 },
  filled: { borderWidth: 6, borderColor: Colors.primary.red_kavrin },
});
