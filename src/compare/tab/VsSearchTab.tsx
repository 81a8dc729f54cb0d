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

/** Leads through the pickers of the first and the second car to their comparison. */
export default function VsSearchTab({ isFrom = 'search' }: { isFrom?: string }) {
  const dispatch = useAppDispatch();
  const { carOne, carTwo } = useAppSelector(({ selectionList }) => selectionList.carComparisonData) ?? {};
  const [picking, setPicking] = useState<'carOne' | 'carTwo'>();
  /** Kept here, too: a post that is opened between the two picks empties the store. */
  const [first, setFirst] = useState<VsCar>();

  const report = (action: string) => logAction(`${isFrom}_vs_car_click`, action);
  const closePicker = () => setPicking(undefined);

  function pick(car: 'carOne' | 'carTwo'): void {
    dispatch(handleCarComparisonDataResetAction(car));
    setPicking(car);
  }

  function start(): void {
    report('차량선택');
    // The first picker would refuse it.
    dispatch(handleCarComparisonDataResetAction('carTwo'));
    pick('carOne');
  }

  function pickSecond(): void {
    if (!carOne?.gradeId) return;
    setFirst(carOne);
    pick('carTwo');
  }

  function compare(): void {
    if (!first?.gradeId || !carTwo?.gradeId) return;
    report('차량 선택 모두 완료');
    for (const { brand, model, brandId, modelId } of [first, carTwo]) {
      const created = new Date().toISOString();
      sendLogEvent({ braze: 'vs_car_click' }, { braze: { created, brand, model, brandId, modelId } });
    }
    navigate(CAR_MATCH, {
      firstCompareId: first.gradeId,
      secondCompareId: carTwo.gradeId,
      from: 'vs_search',
    });
  }

  return (
    <>
      <VsLanding handleCarComparisonOneToggle={picking === 'carOne' ? closePicker : start} />
      <BottomPopup isShow={picking === 'carOne'} handleClose={closePicker} handleNextModalShow={pickSecond}>
        <VsCarSelectSheet isCarOne tabFrom={isFrom} handleClose={closePicker} />
      </BottomPopup>
      <BottomPopup isShow={picking === 'carTwo'} handleClose={closePicker} handleNextModalShow={compare}>
        <VsCarSelectSheet isCarTwo tabFrom={isFrom} otherGradeId={first?.gradeId} handleClose={closePicker} />
      </BottomPopup>
    </>
  );
}
