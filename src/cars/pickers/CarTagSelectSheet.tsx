import { handleCarTagDataSetAction } from '@/cars/selectionListSlice';
import type { CarGrade, CarTag } from '@/cars/types';
import { ALL_CAR_STATUS_LIST } from '@/core/config/constants';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { CarSelector } from './CarSelector';
import { cardFieldsOf, getNextTagKey, withGrade } from './chosenCar';
import { useSheetEvents } from './sheetEvents';
import { useCarPicker } from './useCarPicker';

/** Adds a grade or a whole model year to `carTagData`. Stands in a `BottomPopup`, whose host keeps the limit. */
export function CarTagSelectSheet({ handleClose }: { handleClose: () => void }) {
  const dispatch = useAppDispatch();
  const id = useAppSelector(({ selectionList }) => getNextTagKey(selectionList.carTagData));
  const firstGrade = useAppSelector(({ car }) => car.carGradeList[0]?.grades[0]);
  const { reportStep, reportChoice } = useSheetEvents();
  const walk = useCarPicker(ALL_CAR_STATUS_LIST, reportStep);
  const { draft, modelYear } = walk;

  function add(car: Omit<CarTag, 'id'>): void {
    const tag = {
      ...car,
      minPrice: modelYear?.min_price,
      maxPrice: modelYear?.max_price,
      numOfGrades: modelYear?.grade_count,
      id,
    };
    dispatch(handleCarTagDataSetAction({ [id]: tag }));
    handleClose();
    reportChoice('car_select_complete', tag, { carGradeId: tag.gradeId ?? null });
  }

  const addGrade = (grade: CarGrade) =>
    add({ ...withGrade(draft, grade), image: grade.front_image_url, ...cardFieldsOf(grade) });

  const addModelYear = () =>
    add({
      ...draft,
      isNoGrade: true,
      ...(firstGrade && { image: firstGrade.front_image_url, rating: firstGrade.rating }),
    });

  return (
    <CarSelector
      picker={walk}
      isCarTag
      handleGradeClick={addGrade}
      handleNoGradeClick={addModelYear}
      handleClose={handleClose}
    />
  );
}
