import { StyleSheet, View } from 'react-native';

import { addComma, convertNumToKrw } from '@/core/format';
import { Colors } from '@/core/theme';
import { useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { FilterRangeSlider, type FilterRangeSliderProps } from './FilterRangeSlider';
import { FilterSectionTitle, type FilterSectionTitleProps } from '../../FilterSectionTitle';

type Unit = {
  unitName: string;
  /** The values are won, and are written in units of 10,000. */
  isCurrency?: boolean;
};

type RangeTextProps = Unit & { min: number | undefined; max: number | undefined };

const withUnit = (value: number, { unitName, isCurrency }: Unit) =>
  `${isCurrency ? convertNumToKrw(value) : addComma(value)}${unitName}`;

function FilterRangeText({ min, max, ...unit }: RangeTextProps) {
  if (min === undefined || max === undefined) return null;
  return (
    <Typography.L13 isBold color={Colors.primary.red_kavrin}>
      {`${withUnit(min, unit)}\u00a0~\u00a0${withUnit(max, unit)}`}
    </Typography.L13>
  );
}

const FilterRangeHeader = ({
  min,
  max,
  unitName,
  isCurrency,
  ...title
}: FilterSectionTitleProps & RangeTextProps) => (
  <View style={[styles.header, useIsNarrow() && wrapped]}>
    <FilterSectionTitle {...title} />
    <FilterRangeText min={min} max={max} unitName={unitName} isCurrency={isCurrency} />
  </View>
);

type Props = FilterSectionTitleProps & FilterRangeSliderProps & Unit;

/** A titled slider with its range as text. The caller holds the range. */
export function FilterSliderBlock({
  text,
  subText,
  isQuestionMark,
  handleQuestionPress,
  unitName,
  isCurrency,
  ...slider
}: Props) {
  const unit = { unitName, isCurrency };
  const [low, high] = slider.sliderValueList;
  return (
    <View>
      <FilterRangeHeader
        {...unit}
        text={text}
        subText={subText}
        isQuestionMark={isQuestionMark}
        handleQuestionPress={handleQuestionPress}
        min={low}
        max={high}
      />
      <FilterRangeSlider {...slider} label={text} describe={(value) => withUnit(value, unit)} />
    </View>
  );
}

const styles = StyleSheet.create({
  header: { marginBottom: 16, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
