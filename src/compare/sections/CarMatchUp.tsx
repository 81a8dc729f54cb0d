/*
 * Renders the two compared cars as cards side by side, together with a bottom sheet in which
 * either one can be replaced. Pressing the icon of a card stores the name of that card's route
 * parameter and then shows the sheet. The grade ID that comes back from the sheet is written to
 * the same parameter, so the route holds the pair and this component keeps only the state of the
 * sheet.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { VsCarCard } from '@/cars/cards/VsCarCard';
import { navigate } from '@/core/navigation/navigation';
import { CAR_DETAIL } from '@/core/navigation/routeNames';
import { useScreenNavigation } from '@/core/navigation/useRouteParams';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { BottomPopup } from '@/ui/modals/BottomPopup';

import type { CarCompareBasics, SectionProps } from '../types';
import { ChangeCarSheet, type ChangedSide } from './ChangeCarSheet';

/** Shows the two cars that are being compared. The user can replace each of them by another car. */
export function CarMatchUp({ pair }: SectionProps) {
  const navigation = useScreenNavigation<'CarMatch'>();
  const [isSheetShown, setIsSheetShown] = useState(false);
  // The initial value is never acted on, because `openSheet` sets the side before the sheet
  // becomes visible.
  const [changedSide, setChangedSide] = useState<ChangedSide>('firstCompareId');

  const closeSheet = () => setIsSheetShown(false);

  function openSheet(side: ChangedSide): void {
    setChangedSide(side);
    setIsSheetShown(true);
  }

  // `setParams` merges, so the other car's ID stays in the route. With `secondCompareId` and the
  // grade 1001, only that parameter changes.
  function changeCar(gradeId: number): void {
    closeSheet();
    // The timer lets React close the sheet first. After that, the new parameter makes the screen load the other car.
    setTimeout(() => navigation.setParams({ [changedSide]: gradeId }));
  }

  return (
    <>
      <View style={styles.cards}>
        <ComparedCarCard car={pair[0].basic_info} onChange={() => openSheet('firstCompareId')} />
        <ComparedCarCard car={pair[1].basic_info} onChange={() => openSheet('secondCompareId')} />
      </View>
      <SectionDivider />
      <BottomPopup isShow={isSheetShown} handleClose={closeSheet}>
        <ChangeCarSheet
          pair={pair}
          checkedCarGradeId={changedSide}
          onSubmitSelectedCar={changeCar}
          handleClose={closeSheet}
        />
      </BottomPopup>
    </>
  );
}

function ComparedCarCard({ car, onChange }: { car: CarCompareBasics; onChange: () => void }) {
  // A price of 3000 with `discounted` 2700 gives a discount of 300, and without `discounted` it
  // gives 0. Empty tags vanish because `flatMap` flattens the empty array away.
  return (
    <VsCarCard
      isSwitchIcon
      isGradeUnderline
      rating={car.rating}
      statusNum={car.state}
      brand={car.brand}
      model={car.model}
      grade={car.grade}
      year={car.model_year ?? undefined}
      price={car.price}
      discount={Number(car.price) - Number(car.discounted ?? car.price)}
      carPercentage={car.discount_rate}
      hashTags={[car.tag1, car.tag2, car.tag3].flatMap((tag) => tag || [])}
      image={car.image_url ?? undefined}
      handleIconClick={onChange}
      handleItemClick={() => navigate(CAR_DETAIL, { id: car.id_cargrade, from: 'vs_result' })}
    />
  );
}

const styles = StyleSheet.create({
  cards: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingVertical: 30,
    paddingHorizontal: 20,
  },
});
