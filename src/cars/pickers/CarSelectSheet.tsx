import { handleCarDataSetAction } from '@/cars/selectionListSlice';
import type { CarGrade } from '@/cars/types';
import { CAR_SELECTION_STATUS_LIST } from '@/core/config/constants';
import { useAppDispatch } from '@/core/state/store';

import { CarSelector } from './CarSelector';
import { withGrade } from './chosenCar';
import { useSheetEvents } from './sheetEvents';
import { useCarPicker } from './useCarPicker';

/** Picks the car that a review is about, into `carData`. Stands in a `BottomPopup`. */
export function CarSelectSheet({ handleClose }: { handleClose: () => void }) {
  const dispatch = useAppDispatch();
  const { reportStep, reportChoice } = useSheetEvents();
  const walk = useCarPicker(CAR_SELECTION_STATUS_LIST, reportStep);

  function choose(grade: CarGrade): void {
    const car = withGrade(walk.draft, grade);
    dispatch(handleCarDataSetAction(car));
    handleClose();
    reportChoice('car_select_complete', car, { carGradeId: car.gradeId });
  }

  return <CarSelector picker={walk} handleGradeClick={choose} handleClose={handleClose} />;
}
