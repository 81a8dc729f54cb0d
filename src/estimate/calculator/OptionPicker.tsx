import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useAppDispatch } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { CheckBox } from '@/ui/inputs/CheckBox';
import { useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { useCalculator } from './calculatorState';
import { handleSelectOptionAction } from './estimateCalculatorSlice';
import { EstimateInfoModal } from './EstimateInfoModal';
import { won } from './formatEstimate';
import { AmountRow, Divider, SectionTitle } from './results/resultParts';
import type { CalculatorCarOption } from './types';

type Props = { options: CalculatorCarOption[]; discountedCarPrice: number };

export function OptionPicker({ options, discountedCarPrice }: Props) {
  const totalOptionPrice = useCalculator((calculator) => calculator.totalOptionPrice);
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
      <AmountRow label="옵션가 합계" value={won(totalOptionPrice)} />
      <AmountRow label="최종 차량가" value={won(totalOptionPrice + discountedCarPrice)} isBold isRed />
    </View>
  );
}

function OptionRow({ option }: { option: CalculatorCarOption }) {
  const dispatch = useAppDispatch();
  const chosen = useCalculator(({ selectedOptions }) => selectedOptions);
  const [isExplained, setExplained] = useState(false);
  const { id_cargrade_option: id, name, price, summary, exclusive_index: group } = option;
  const isChosen = chosen.some((one) => one.id_cargrade_option === id);
  const isDisabled = !isChosen && !!group && chosen.some((one) => one.exclusive_index === group);
  const color = isDisabled ? Colors.base.grey400 : Colors.base.black;

  const flip = () =>
    dispatch(
      handleSelectOptionAction({ idCarGradeOption: id, isSelect: !isChosen, price, carGradeOption: option }),
    );

  // The info button cuts the pressable row in two: no control may stand inside another.
  return (
    <View style={[styles.row, useIsNarrow() && wrapped]}>
      <Pressable
        role="checkbox"
        aria-label={`${name} ${won(price)}`}
        aria-checked={isChosen}
        disabled={isDisabled}
        style={styles.name}
        onPress={flip}
      >
        <CheckBox isChecked={isChosen} />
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
          onPress={() => setExplained(true)}
        >
          <Icon name="info" size={16} />
        </Pressable>
      )}
      <Pressable aria-hidden tabIndex={-1} disabled={isDisabled} style={styles.price} onPress={flip}>
        <Typography.L14 color={color}>{won(price)}</Typography.L14>
      </Pressable>
      <EstimateInfoModal
        title={name}
        content={summary}
        isVisible={isExplained}
        handleClose={() => setExplained(false)}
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
