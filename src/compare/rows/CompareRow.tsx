import { StyleSheet, View } from 'react-native';

import { Colors, FontFamily } from '@/core/theme';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography, TypographyBase } from '@/ui/text/Typography';

import { compareMoreAndLess } from '../compareValues';
import type { CellValue } from '../types';
import { CompareShapeIcon, CompareValue, TITLE_WIDTH, type BadgeDirection } from './cells';

const TITLE_SIZES = { small: 10, large: 12, xl: 16 };

type Side = 'first' | 'second';

/** These props exist once for each car, for example `firstValue` and `secondValue`. */
type SideProps = {
  [Name in `${Side}${'Value' | 'CompareValue' | 'SubValue'}`]?: CellValue;
} & { [Name in `${Side}${'ValueUnit' | 'FrontUnit'}`]?: string } & { [Name in `${Side}Disabled`]?: boolean };

export type CompareRowProps = SideProps & {
  title: string;
  subTitle?: string;
  titleSize?: keyof typeof TITLE_SIZES;
  titleBold?: boolean;
  subValueUnit?: string;
  /**
   * Shows a badge with the difference between the two cars. By default, `firstValue` and `secondValue` are compared.
   * `firstCompareValue` and `secondCompareValue` can replace them.
   */
  isCompareMoreAndLess?: boolean;
  /** Which car gets the badge: "low" for the car with the smaller value, "high" for the car with the larger value. */
  compareIconDirection?: BadgeDirection;
  disableBorderLine?: boolean;
  /** For a row about an option: shows with an icon whether each car has the option. */
  shapeMode?: boolean;
};

/** Props for a row in which the larger value gets the badge. */
export const MARK_HIGHER_VALUE = { isCompareMoreAndLess: true, compareIconDirection: 'high' } as const;

/** One row of the comparison: the value of the first car, the title, and the value of the second car. */
export function CompareRow({
  title,
  subTitle,
  titleSize = 'small',
  titleBold = false,
  subValueUnit = '',
  isCompareMoreAndLess = false,
  compareIconDirection = 'low',
  disableBorderLine = false,
  shapeMode = false,
  ...sides
}: CompareRowProps) {
  const difference = isCompareMoreAndLess
    ? compareMoreAndLess(
        compareIconDirection === 'low' ? 'less' : 'more',
        sides.firstCompareValue ?? sides.firstValue,
        sides.secondCompareValue ?? sides.secondValue,
      )
    : {};

  /** Renders the value of one car: as an icon, or as a text with its units and the badge. */
  function renderCell(side: Side) {
    // For example, `sides.firstValue`.
    const value = sides[`${side}Value`];
    if (shapeMode) return <CompareShapeIcon shapeValue={value} />;
    const subValue = sides[`${side}SubValue`];
    return (
      <CompareValue
        compareValue={value ? [sides[`${side}FrontUnit`], value, sides[`${side}ValueUnit`]].join('') : '-'}
        subCompareValue={subValue ? `${subValue}${subValueUnit}` : undefined}
        relativeCompareValue={difference[`${side}CompareValue`]}
        compareIconDirection={compareIconDirection}
        disabled={sides[`${side}Disabled`]}
      />
    );
  }

  const isNarrow = useIsNarrow();
  const font = {
    fontSize: TITLE_SIZES[titleSize],
    fontFamily: titleBold ? FontFamily.bold : FontFamily.regular,
  };
  const titles = (
    <View style={isNarrow ? styles.titlesAbove : styles.titles}>
      <TypographyBase style={[font, { textAlign: 'center' }]}>{title}</TypographyBase>
      {!!subTitle && <Typography.P10 style={styles.subTitle}>{subTitle}</Typography.P10>}
    </View>
  );
  return (
    <>
      <View role="group" aria-label={title} style={styles.row}>
        {isNarrow && titles}
        {renderCell('first')}
        {!isNarrow && titles}
        {renderCell('second')}
      </View>
      {!disableBorderLine && <SectionDivider height={1} fillColor={Colors.base.grey300} />}
    </>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    rowGap: 8,
    paddingVertical: 16,
  },
  titles: { width: TITLE_WIDTH },
  titlesAbove: { width: '100%' },
  subTitle: { textAlign: 'center' },
});
