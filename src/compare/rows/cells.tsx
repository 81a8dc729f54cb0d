import { StyleSheet, View } from 'react-native';

import { addComma } from '@/core/format';
import { Colors } from '@/core/theme';
import { compareShapes } from '@/ui/icons/compareShapes';
import { Icon, type IconProps } from '@/ui/icons/Icon';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { Typography } from '@/ui/text/Typography';

import { NO_DATA } from '../compareValues';
import type { CellValue } from '../types';

export const TITLE_WIDTH = 94;

/**
 * The width of the cell for one car. Normally, the title of the row is between the two cells. On a narrow page, it is
 * above them.
 */
export const useCellWidth = () => (useScreenSize().width - 60 - (useIsNarrow() ? 0 : TITLE_WIDTH)) / 2;

export type BadgeDirection = 'low' | 'high';

const BADGES = {
  low: { name: compareShapes.badge_low, accessibilityLabel: '더 낮음' },
  high: { name: compareShapes.badge_high, accessibilityLabel: '더 높음' },
} satisfies Record<BadgeDirection, IconProps>;

type ValueProps = {
  compareValue: string;
  subCompareValue?: string;
  /** The difference to the other car. It is shown in a badge. */
  relativeCompareValue?: number;
  compareIconDirection: BadgeDirection;
  disabled?: boolean;
};

/** The value of one car in a row. The badge beside it shows the difference to the other car. */
export function CompareValue({
  compareValue,
  subCompareValue,
  relativeCompareValue,
  compareIconDirection,
  disabled,
}: ValueProps) {
  const width = useCellWidth();
  return (
    <View style={[styles.cell, { width }]}>
      <View style={[styles.line, useIsNarrow() ? { width } : [styles.wideLine, { width: width + 20 }]]}>
        <Typography.L12
          isBold
          color={disabled ? Colors.base.grey350 : Colors.base.black}
          style={styles.value}
        >
          {compareValue}
        </Typography.L12>
        {relativeCompareValue !== undefined && (
          <View style={styles.badge}>
            <Icon {...BADGES[compareIconDirection]} size={13} />
            <Typography.L10 isBold color={Colors.primary.red_kavrin}>
              {addComma(relativeCompareValue)}
            </Typography.L10>
          </View>
        )}
      </View>
      {!!subCompareValue && <Typography.L10 color={Colors.base.grey600}>{subCompareValue}</Typography.L10>}
    </View>
  );
}

const FITTED: IconProps = {
  name: compareShapes.option_basic,
  color: Colors.primary.red_kavrin,
  accessibilityLabel: '있음',
};
const MARKS = new Map<CellValue, IconProps>([
  [-1, { name: compareShapes.option_unknown, color: Colors.base.grey400, accessibilityLabel: NO_DATA }],
  [0, { name: 'option_none', color: Colors.base.grey600, accessibilityLabel: '없음' }],
  [1, FITTED],
  [2, FITTED],
]);

/** Shows the state of an option as an icon. */
export function CompareShapeIcon({ shapeValue }: { shapeValue: CellValue }) {
  const width = useCellWidth();
  const mark = MARKS.get(shapeValue);
  return <View style={[styles.cell, { width }]}>{mark && <Icon {...mark} size={16} />}</View>;
}

const styles = StyleSheet.create({
  cell: { alignItems: 'center', gap: 2 },
  // The line may be wider than its cell, so that a long value and its badge fit on one line.
  wideLine: { minWidth: 120, maxWidth: 150 },
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: 3,
  },
  value: { maxWidth: '100%', textAlign: 'center' },
  badge: { flexDirection: 'row', alignItems: 'center', gap: 1 },
});
