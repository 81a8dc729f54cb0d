/*
 * Connects the state of a car picker to the selector that shows it, and turns a tap on a grade
 * into a stored car, a closed sheet and a logged choice.
 */
import { handleCarDataSetAction } from '@/cars/selectionListSlice';
import type { CarGrade } from '@/cars/types';
import { CAR_SELECTION_STATUS_LIST } from '@/core/config/constants';
import { useAppDispatch } from '@/core/state/store';

import { CarSelector } from './CarSelector';
import { addGradeToSelection } from './chosenCar';
import { useCarSheetLogger } from './sheetEvents';
import { useCarPicker } from './useCarPicker';

/** The content of a `BottomPopup` to pick the car of a review. Stores the car in `selectionList.carData`. */
export function CarSelectSheet({ handleClose }: { handleClose: () => void }) {
  const dispatch = useAppDispatch();
  const { logTap, logChoice } = useCarSheetLogger();
  const picker = useCarPicker(CAR_SELECTION_STATUS_LIST, logTap);

  function storeCarAndClose(grade: CarGrade): void {
    // The store and the analytics event both get this one object, so they can't differ.
    const car = addGradeToSelection(picker.selection, grade);
    dispatch(handleCarDataSetAction(car));
    handleClose();
    logChoice('car_select_complete', car, { carGradeId: car.gradeId });
  }

  // `handleClose` alone dispatches nothing here, so closing without a grade keeps the car stored
  // before.
  return <CarSelector picker={picker} handleGradeClick={storeCarAndClose} handleClose={handleClose} />;
}
