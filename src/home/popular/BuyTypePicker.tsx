/*
 * Lists the purchase methods with a description of each. A press stores the choice through
 * `useChooseBuyType`, bound to the given price range, and then closes the sheet through the
 * parent's callback. The parent owns the open state.
 */
import { StyleSheet, View } from 'react-native';

import { BUY_TYPES, BUY_TYPES_DESC, BUY_TYPES_KOR, type BuyType, type PriceRange } from '@/cars/buyTypes';
import { Colors } from '@/core/theme';
import { HomeIndicatorSpace } from '@/ui/modals/HomeIndicatorSpace';
import { SelectListItem, SelectSheetHeader } from '@/ui/modals/selectSheetParts';
import { Typography } from '@/ui/text/Typography';

import { useChooseBuyType } from './useChooseBuyType';

const CHOICES = [BUY_TYPES.RENT, BUY_TYPES.LEASE, BUY_TYPES.INSTALLMENT];

/**
 * A method with its own description gets two lines: that description, then the standard one in
 * brackets. A method without one shows just the standard text, without brackets.
 */
function describeBuyType(buyType: BuyType): string {
  const included = BUY_TYPES_DESC[buyType];
  return included ? `${included}\n(${BUY_TYPES_DESC.STANDARD})` : BUY_TYPES_DESC.STANDARD;
}

type Props = { priceRange: PriceRange; handleClose: () => void };

/** The content of a sheet in which the user selects how to buy a car: by instalments, leasing or renting. */
export function BuyTypePicker({ priceRange, handleClose }: Props) {
  const chooseBuyType = useChooseBuyType(priceRange);

  // Closing is left to this function, since `chooseBuyType` knows nothing of the sheet.
  function selectBuyType(buyType: BuyType): void {
    chooseBuyType(buyType);
    handleClose();
  }

  return (
    <>
      <SelectSheetHeader title="구매 방법" handleClose={handleClose} />
      {CHOICES.map((buyType) => (
        <SelectListItem key={buyType} handleListClick={() => selectBuyType(buyType)}>
          <View style={styles.texts}>
            <Typography.P14 isBold>{BUY_TYPES_KOR[buyType]}</Typography.P14>
            <Typography.P12 color={Colors.base.grey600}>{describeBuyType(buyType)}</Typography.P12>
          </View>
        </SelectListItem>
      ))}
      <HomeIndicatorSpace />
    </>
  );
}

const styles = StyleSheet.create({ texts: { flexShrink: 1 } });
