import { useState } from 'react';

import { VsCarSelectSheet } from '@/cars/pickers/VsCarSelectSheet';
import { handleCarComparisonDataResetAction } from '@/cars/selectionListSlice';
import type { VsCar } from '@/cars/types';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { navigate } from '@/core/navigation/navigation';
import { CAR_MATCH } from '@/core/navigation/routeNames';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { BottomPopup } from '@/ui/modals/BottomPopup';

import { VsLanding } from './VsLanding';

/** Lets the user pick a first and a second car, and opens the comparison of both. */
export default function VsSearchTab({ isFrom = 'search' }: { isFrom?: string }) {
  const dispatch = useAppDispatch();
  const { carOne, carTwo } = useAppSelector(({ selectionList }) => selectionList.carComparisonData) ?? {};
  const [shownPicker, setShownPicker] = useState<'carOne' | 'carTwo'>();
  /** A copy of the first car. The store loses the car if the user opens a post before picking the second car. */
  const [firstCar, setFirstCar] = useState<VsCar>();

  const logClick = (action: string) => logAction(`${isFrom}_vs_car_click`, action);
  const closePicker = () => setShownPicker(undefined);

  /** Clears the first or the second car in the store, and opens the picker for it. */
  function openEmptyPicker(car: 'carOne' | 'carTwo'): void {
    dispatch(handleCarComparisonDataResetAction(car));
    setShownPicker(car);
  }

  function openFirstCarPicker(): void {
    logClick('차량선택');
    // Clear the second car of an earlier comparison. Otherwise, the user could not pick it as the first car now.
    dispatch(handleCarComparisonDataResetAction('carTwo'));
    openEmptyPicker('carOne');
  }

  /** Called when the user has picked the first car. */
  function openSecondCarPicker(): void {
    if (!carOne?.gradeId) return;
    setFirstCar(carOne);
    openEmptyPicker('carTwo');
  }

  /** Called when the user has picked the second car. */
  function openComparison(): void {
    if (!firstCar?.gradeId || !carTwo?.gradeId) return;
    logClick('차량 선택 모두 완료');
    for (const { brand, model, brandId, modelId } of [firstCar, carTwo]) {
      const created = new Date().toISOString();
      sendLogEvent({ braze: 'vs_car_click' }, { braze: { created, brand, model, brandId, modelId } });
    }
    navigate(CAR_MATCH, {
      firstCompareId: firstCar.gradeId,
      secondCompareId: carTwo.gradeId,
      from: 'vs_search',
    });
  }

  return (
    <>
      <VsLanding handleCarComparisonOneToggle={shownPicker === 'carOne' ? closePicker : openFirstCarPicker} />
      <BottomPopup
        isShow={shownPicker === 'carOne'}
        handleClose={closePicker}
        handleNextModalShow={openSecondCarPicker}
      >
        <VsCarSelectSheet isCarOne tabFrom={isFrom} handleClose={closePicker} />
      </BottomPopup>
      <BottomPopup
        isShow={shownPicker === 'carTwo'}
        handleClose={closePicker}
        handleNextModalShow={openComparison}
      >
        <VsCarSelectSheet
          isCarTwo
          tabFrom={isFrom}
          otherGradeId={firstCar?.gradeId}
          handleClose={closePicker}
        />
      </BottomPopup>
    </>
  );
}
