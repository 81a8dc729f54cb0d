import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useAppDispatch } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { CheckBox } from '@/ui/inputs/CheckBox';
import { useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { useCalculatorState } from './calculatorState';
import { getOptionPrice, handleSelectOptionAction } from './estimateCalculatorSlice';
import { EstimateInfoModal } from './EstimateInfoModal';
import { formatWon } from './formatEstimate';
import { AmountRow, Divider, SectionTitle } from './results/resultParts';
import type { CalculatorCarOption } from './types';

type Props = { options: CalculatorCarOption[]; discountedCarPrice: number };

/** The options of the car as checkboxes, and the price of the car with the selected options. */
export function OptionPicker({ options, discountedCarPrice }: Props) {
  const optionPrice = useCalculatorState(getOptionPrice);
  if (options.length === 0) return null;
  return (
    <View style={styles.picker}>
      <SectionTitle>옵션</SectionTitle>
      <View>
        {options.map((option) => (
          <OptionRow key={option.id_cargrade_option} option={option} />
        ))}
      </View>
      <Divider />
      <AmountRow label="옵션가 합계" value={formatWon(optionPrice)} />
      <AmountRow
        label="최종 차량가"
        // If the price of the options is unknown, the sum is NaN, and `formatWon` returns "-".
        value={formatWon((optionPrice ?? NaN) + discountedCarPrice)}
        isBold
        isRed
      />
    </View>
  );
}

function OptionRow({ option }: { option: CalculatorCarOption }) {
  const dispatch = useAppDispatch();
  const selectedOptions = useCalculatorState((calculator) => calculator.selectedOptions);
  const [isExplanationOpen, setIsExplanationOpen] = useState(false);
  const { id_cargrade_option: id, name, price, summary, exclusive_index: group } = option;
  const isSelected = selectedOptions.some((selected) => selected.id_cargrade_option === id);
  // Only one option of a group can be selected. A `group` of 0 means that the option belongs to no group.
  const isGroupUsed = !!group && selectedOptions.some((selected) => selected.exclusive_index === group);
  const isDisabled = isGroupUsed && !isSelected;
  const color = isDisabled ? Colors.base.grey400 : Colors.base.black;

  const toggleOption = () =>
    dispatch(
      handleSelectOptionAction({
        idCarGradeOption: id,
        isSelect: !isSelected,
        price,
        carGradeOption: option,
      }),
    );

  // The name and the price are two buttons that do the same. They can't be one button, because the info button is
  // between them. Screen readers and keyboards only reach the button with the name.
  return (
    <View style={[styles.row, useIsNarrow() && wrapped]}>
      <Pressable
        role="checkbox"
        aria-label={`${name} ${formatWon(price)}`}
        aria-checked={isSelected}
        disabled={isDisabled}
        style={styles.name}
        onPress={toggleOption}
      >
        <CheckBox isChecked={isSelected} />
        {isDisabled && (
          <View style={styles.unavailable}>
            <Icon name="option_none" size={12} />
          </View>
        )}
        <Typography.L14 color={color} style={styles.nameText}>
          {name}
        </Typography.L14>
      </Pressable>
      {!!summary && (
        <Pressable
          role="button"
          aria-label={`${name} 설명`}
          style={styles.info}
          onPress={() => setIsExplanationOpen(true)}
        >
          <Icon name="info" size={16} />
        </Pressable>
      )}
      <Pressable aria-hidden tabIndex={-1} disabled={isDisabled} style={styles.price} onPress={toggleOption}>
        <Typography.L14 color={color}>{formatWon(price)}</Typography.L14>
      </Pressable>
      <EstimateInfoModal
        title={name}
        content={summary}
        isVisible={isExplanationOpen}
        handleClose={() => setIsExplanationOpen(false)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  picker: { marginTop: 30, marginHorizontal: 20, gap: 12 },
  row: { flexDirection: 'row', minHeight: 40 },
  name: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  nameText: { flexShrink: 1, paddingVertical: 6 },
  unavailable: {
    position: 'absolute',
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
  },
  info: { justifyContent: 'center', paddingHorizontal: 6 },
  price: { flexGrow: 1, alignItems: 'flex-end', justifyContent: 'center', paddingLeft: 8 },
});
