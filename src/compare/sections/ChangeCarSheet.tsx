/*
 * Lets the user search for a replacement car and passes its grade ID to the parent. A chosen grade
 * is first checked against both compared cars, then the resulting pair is logged, and only then is
 * the ID submitted. The sheet changes neither the pair nor the route itself.
 */
import { CarSelector } from '@/cars/pickers/CarSelector';
import { ALREADY_CHOSEN_TEXT, addGradeToSelection } from '@/cars/pickers/chosenCar';
import { getPairEventData, logSheetEvent } from '@/cars/pickers/sheetEvents';
import { useCarPicker } from '@/cars/pickers/useCarPicker';
import type { CarGrade } from '@/cars/types';
import { CAR_COMPARISON_STATUS_LIST } from '@/core/config/constants';
import { Toast } from '@/ui/overlays/Toast';

import type { SectionProps } from '../types';

export type ChangedSide = 'firstCompareId' | 'secondCompareId';

type Props = SectionProps & {
  /** The car that the user replaces: `firstCompareId` or `secondCompareId`. */
  checkedCarGradeId: ChangedSide;
  onSubmitSelectedCar: (gradeId: number) => void;
  handleClose: () => void;
};

/** The sheet in which the user selects another car for the comparison. */
export function ChangeCarSheet({ pair, checkedCarGradeId, onSubmitSelectedCar, handleClose }: Props) {
  const picker = useCarPicker(CAR_COMPARISON_STATUS_LIST);
  const comparedCars = pair.map(({ basic_info: { brand, model, id_cargrade } }) => ({
    brand: brand ?? undefined,
    model: model ?? undefined,
    gradeId: id_cargrade,
  }));
  const comparedIds = comparedCars.map(({ gradeId }) => gradeId);

  /** Reports to analytics which two cars are compared after the replacement. */
  function logNewPair(grade: CarGrade): void {
    // The new car takes the position of the replaced one, so the logged order matches the screen.
    // Replacing the first car reports the new car followed by `comparedCars[1]`.
    const newCar = addGradeToSelection(picker.selection, grade);
    const newPairEventData =
      checkedCarGradeId === 'firstCompareId'
        ? getPairEventData(newCar, comparedCars[1])
        : getPairEventData(comparedCars[0], newCar);
    logSheetEvent('car_vs_select_complete', {
      from: 'community',
      type: '차량비교',
      change: 'Y',
      ...newPairEventData,
    });
  }

  function replaceCar(grade: CarGrade): void {
    logSheetEvent('vs_car_result_click', { action: '차량 변경' });
    // The list holds both cars, so choosing the car that is being replaced is refused as well. The
    // click has been logged by then, but no completed selection, and the sheet isn't closed here.
    const isAlreadyCompared = comparedIds.includes(grade.id_cargrade);
    if (isAlreadyCompared) {
      Toast.show(ALREADY_CHOSEN_TEXT);
      return;
    }
    logNewPair(grade);
    onSubmitSelectedCar(grade.id_cargrade);
  }

  return (
    <CarSelector
      picker={picker}
      isStatusTag
      selectedGradeIdList={comparedIds}
      handleGradeClick={replaceCar}
      handleClose={handleClose}
    />
  );
}
