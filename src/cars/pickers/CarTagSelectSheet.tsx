import { handleCarTagDataSetAction } from '@/cars/selectionListSlice';
import type { CarGrade, CarTag } from '@/cars/types';
import { ALL_CAR_STATUS_LIST } from '@/core/config/constants';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { CarSelector } from './CarSelector';
import { getCardDetails, getNextTagKey, addGradeToSelection } from './chosenCar';
import { useSheetLogger } from './sheetEvents';
import { useCarPicker } from './useCarPicker';

/**
 * The content of a `BottomPopup` to tag a post with a car: a grade, or all grades of a model year. Adds the tag to
 * `selectionList.carTagData`. The parent must not open it if the post has too many tags already.
 */
export function CarTagSelectSheet({ handleClose }: { handleClose: () => void }) {
  const dispatch = useAppDispatch();
  const newTagKey = useAppSelector(({ selectionList }) => getNextTagKey(selectionList.carTagData));
  const firstGrade = useAppSelector(({ car }) => car.carGradeList[0]?.grades[0]);
  const { logTap, logChoice } = useSheetLogger();
  const picker = useCarPicker(ALL_CAR_STATUS_LIST, logTap);
  const { draft, modelYear } = picker;

  /** Adds the tag, closes the sheet and logs the choice. */
  function addTag(car: Omit<CarTag, 'id'>): void {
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
    addTag({ ...addGradeToSelection(draft, grade), image: grade.front_image_url, ...getCardDetails(grade) });

  /** Adds a tag for the whole model year, with the picture and the rating of its first grade. */
  const addModelYearTag = () =>
    addTag({
      ...draft,
      isNoGrade: true,
      ...(firstGrade && { image: firstGrade.front_image_url, rating: firstGrade.rating }),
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
