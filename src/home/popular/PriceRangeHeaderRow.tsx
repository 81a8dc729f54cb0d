import { StyleSheet, View } from 'react-native';

import { BUY_TYPES, BUY_TYPES_DESC_SHORT, BUY_TYPES_KOR, type PriceRange } from '@/cars/buyTypes';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { autoHeight, useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

type Props = { priceRange: PriceRange; onPressSelect: () => void };

/**
 * The row above a list of cars. It explains what the monthly payments include, and has a button to select the purchase
 * method: renting, leasing or instalments.
 */
export function PriceRangeHeaderRow({ priceRange, onPressSelect }: Props) {
  const buyType = useAppSelector((state) => state.selectionList.buyType?.[priceRange] ?? BUY_TYPES.RENT);
  const note = BUY_TYPES_DESC_SHORT[buyType];
  return (
    <View style={[styles.row, useIsNarrow() && [wrapped, autoHeight]]}>
      <View>
        <Typography.P11 color={Colors.base.grey600}>{BUY_TYPES_DESC_SHORT.STANDARD}</Typography.P11>
        {note && (
          <Typography.P11 isBold color={Colors.base.grey700}>
            {note}
          </Typography.P11>
        )}
      </View>
      <EventButton
        accessibilityLabel={`구매 방법: ${BUY_TYPES_KOR[buyType]}`}
        hitSlop={hitSlop10}
        style={styles.selector}
        onPress={onPressSelect}
      >
        <Typography.L12 isBold>{BUY_TYPES_KOR[buyType]}</Typography.L12>
        <Icon name="arrow_down" size={16} color={Colors.base.grey700} />
      </EventButton>
    </View>
  );
}

const styles = StyleSheet.create({
  // The height includes room for the note. So the list below doesn't move when the note appears.
  row: {
    height: 48,
    paddingTop: 16,
    paddingHorizontal: 20,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  selector: {
    width: 70,
    height: 28,
    paddingLeft: 12,
    paddingRight: 8,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderRadius: 4,
    backgroundColor: Colors.base.grey100,
  },
});
