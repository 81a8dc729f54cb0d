/*
 * Puts a title, the selected range as text and a slider with two thumbs together. The caller owns
 * the range: `sliderValueList` feeds both the text and the slider, and changes go back through the
 * caller's handlers. So the text follows a drag only if the caller passes the new range in again.
 * The header and the slider's value texts share one formatter, which keeps their units the same.
 */
import { StyleSheet, View } from 'react-native';

import { addComma, convertNumToKrw } from '@/core/format';
import { Colors } from '@/core/theme';
import { useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { FilterRangeSlider, type FilterRangeSliderProps } from './FilterRangeSlider';
import { FilterSectionTitle, type FilterSectionTitleProps } from '../../FilterSectionTitle';

type Unit = {
  unitName: string;
  /** True for prices: their values are in won, and are shown in units of 10,000 won. */
  isCurrency?: boolean;
};

type RangeTextProps = Unit & { min: number | undefined; max: number | undefined };

/**
 * The unit follows the number directly, so a space between them would have to be part of
 * `unitName`.
 */
const formatWithUnit = (value: number, { unitName, isCurrency }: Unit) =>
  `${isCurrency ? convertNumToKrw(value) : addComma(value)}${unitName}`;

function FilterRangeText({ min, max, ...unit }: RangeTextProps) {
  // Compares with undefined because 0 is a valid end of a range and must still be shown.
  if (min === undefined || max === undefined) return null;
  // The non-breaking spaces around the tilde keep a line break from separating the two ends there.
  return (
    <Typography.L13 isBold color={Colors.primary.red_kavrin}>
      {`${formatWithUnit(min, unit)}\u00a0~\u00a0${formatWithUnit(max, unit)}`}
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

/** A slider with a title. The selected range is shown beside the title. */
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
  // With an empty list both ends are undefined, and the header shows the title without a range.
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
      <FilterRangeSlider {...slider} label={text} formatValue={(value) => formatWithUnit(value, unit)} />
    </View>
  );
}

const styles = StyleSheet.create({
  header: { marginBottom: 16, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
