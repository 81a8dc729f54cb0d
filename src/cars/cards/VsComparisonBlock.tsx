/*
 * Lays out two slots side by side under a heading, each with a car card or a button to choose a
 * car. The cars come from the parent, and changes go back to it through the three callbacks, so
 * nothing is stored here. One flag, `isChangeable`, decides for both slots and the heading if a
 * car can be switched or the comparison closed.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { CloseIconButton } from '@/ui/buttons/CloseIconButton';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

import type { VsCar, VsPair } from '../types';
import { useIsWritingNewPost } from './postEditor';
import { useCarPriceAndDiscount } from './useCarPriceAndDiscount';
import { VS_CARD_SHAPE, VsCarCard } from './VsCarCard';

type Props = {
  /**
   * Must agree with `community.isEditing` in the store: the block reads this prop, but the cards
   * read the store to decide if a tap is refused.
   */
  isEditing?: boolean;
  /** Undefined if a draft without a vote was restored. */
  carComparisonData: VsPair | undefined;
  /**
   * Called by the empty slot and also by the switch icon of a filled one, so a car may already be
   * there.
   */
  handleCarComparisonOneToggle: () => void;
  handleCarComparisonTwoToggle: () => void;
  handleCarComparisonClose: () => void;
};

/** The part of the post editor with the two cars on which other users will vote. */
export function VsComparisonBlock({
  isEditing = false,
  carComparisonData: { carOne, carTwo } = {},
  handleCarComparisonOneToggle,
  handleCarComparisonTwoToggle,
  handleCarComparisonClose,
}: Props) {
  const isChangeable = useIsWritingNewPost(isEditing);
  return (
    <View style={styles.block}>
      <View style={styles.row}>
        <Typography.H16 role="heading">VS 차량비교</Typography.H16>
        {isChangeable && (
          <CloseIconButton width="20px" height="20px" handleClick={() => handleCarComparisonClose()} />
        )}
      </View>
      <View style={styles.row}>
        <CarSlot car={carOne} isChangeable={isChangeable} onChoose={handleCarComparisonOneToggle} />
        <CarSlot car={carTwo} isChangeable={isChangeable} onChoose={handleCarComparisonTwoToggle} />
      </View>
    </View>
  );
}

type SlotProps = { car?: VsCar; isChangeable: boolean; onChoose: () => void };

/** Shows one of the two cars, or a button to choose a car. */
function CarSlot({ car = {}, isChangeable, onChoose }: SlotProps) {
  // Stands before the early return because hooks must run in the same order on each render. For an
  // empty slot there is no `gradeId`, so the query stays disabled.
  const priceAndDiscount = useCarPriceAndDiscount(car);
  if (isEmpty(car)) {
    return (
      <EventButton style={styles.empty} onPress={() => onChoose()}>
        <Icon name="car_add" size={32} color={Colors.base.grey500} />
        <Typography.L14 color={Colors.base.grey600}>차량 선택</Typography.L14>
      </EventButton>
    );
  }
  // The order of the spreads matters: the price and discount from the hook must replace the price
  // that came with `car`. `status` and `discountRate` have other names in `VsCarCard`, so they are
  // passed on by hand.
  return (
    <VsCarCard
      {...car}
      {...priceAndDiscount}
      isVotable
      isGradeUnderline
      isSwitchIcon={isChangeable}
      statusNum={car.status}
      carPercentage={car.discountRate}
      handleIconClick={onChoose}
    />
  );
}

/**
 * An empty slot has a fixed height of 211, the minimum of a card, so it does not stretch when the
 * card beside it grows taller.
 */
const styles = StyleSheet.create({
  block: { marginHorizontal: 20, gap: 16 },
  row: { flexDirection: 'row', justifyContent: 'space-between' },
  empty: {
    ...VS_CARD_SHAPE,
    height: VS_CARD_SHAPE.minHeight,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    backgroundColor: Colors.base.grey100,
  },
});
