import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { useColumnCount } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { Typography } from '@/ui/text/Typography';

import { EstimateInfoModal } from '../EstimateInfoModal';
import { ConditionButton } from './ConditionButton';

type Props = {
  label: string;
  explanation: string;
  note?: string;
  /** What the selection comes to, at the right of the label. */
  summary?: string;
  choices: readonly (number | null)[];
  textOf: (value: number) => string;
  selection: number;
  columns?: number;
  isBlueTheme?: boolean;
  onChoose: (value: number) => void;
};

const GAP = 8;

/** One condition of a purchase: a label that explains itself on a press, over a grid of choices. */
export function ConditionPicker({
  label,
  explanation,
  note,
  summary,
  choices,
  textOf,
  selection,
  columns = 3,
  isBlueTheme,
  onChoose,
}: Props) {
  const [isExplained, setExplained] = useState(false);
  const perRow = useColumnCount(columns);
  const buttonWidth = (useScreenSize(true).width - GAP * (perRow - 1)) / perRow;
  return (
    <View>
      <Pressable role="button" style={styles.labelRow} onPress={() => setExplained(true)}>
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
            buttonText={value === null ? '' : textOf(value)}
            isSelected={value === selection}
            isBlueTheme={isBlueTheme}
            onPress={(choice) => onChoose(choice.value)}
          />
        ))}
      </View>
      <EstimateInfoModal
        title={label}
        content={explanation}
        isVisible={isExplained}
        handleClose={() => setExplained(false)}
      />
    </View>
  );
}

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
