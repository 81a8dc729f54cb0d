import { handleCarTagDataSetAction } from '@/cars/selectionListSlice';
import type { CarGrade, CarTag } from '@/cars/types';
import { ALL_CAR_STATUS_LIST } from '@/core/config/constants';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { CarSelector } from './CarSelector';
import { addGradeToSelection, getNextTagKey, getPriceStateAndRating } from './chosenCar';
import { useCarSheetLogger } from './sheetEvents';
import { useCarPicker } from './useCarPicker';

/**
 * The content of a `BottomPopup` to tag a post with a grade, or with all grades of a model year. Adds the tag to
 * `selectionList.carTagData`. The parent must check that the post doesn't get too many tags.
 */
export function CarTagSelectSheet({ handleClose }: { handleClose: () => void }) {
  const dispatch = useAppDispatch();
  const newTagKey = useAppSelector(({ selectionList }) => getNextTagKey(selectionList.carTagData));
  const firstGradeOfYear = useAppSelector(({ car }) => car.carGradeList[0]?.grades[0]);
  const { logTap, logChoice } = useCarSheetLogger();
  const picker = useCarPicker(ALL_CAR_STATUS_LIST, logTap);
  const { selection, modelYear } = picker;

  function addTagAndClose(car: Omit<CarTag, 'id'>): void {
    const tag = {
      ...car,
      minPrice: modelYear?.min_price,
      maxPrice: modelYear?.max_price,
      numOfGrades: modelYear?.grade_count,
      id: newTagKey,
    };
    dispatch(handleCarTagDataSetAction({ [newTagKey]: tag }));
    handleClose();
    logChoice('car_select_complete', tag, { carGradeId: tag.gradeId ?? null });
  }

  const addGradeTag = (grade: CarGrade) =>
    addTagAndClose({
      ...addGradeToSelection(selection, grade),
      image: grade.front_image_url,
      ...getPriceStateAndRating(grade),
    });

  const addModelYearTag = () =>
    addTagAndClose({
      ...selection,
      isNoGrade: true,
      // A model year has no picture or rating of its own.
      ...(firstGradeOfYear && {
        image: firstGradeOfYear.front_image_url,
        rating: firstGradeOfYear.rating,
      }),
    });

  return (
    <CarSelector
      picker={picker}
      isCarTag
      handleGradeClick={addGradeTag}
      handleNoGradeClick={addModelYearTag}
      handleClose={handleClose}
    />
  );
}
