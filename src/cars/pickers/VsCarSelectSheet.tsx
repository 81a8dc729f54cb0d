import { handleCarComparisonDataSetAction } from '@/cars/selectionListSlice';
import type { CarGrade, VsPair } from '@/cars/types';
import { CAR_COMPARISON_STATUS_LIST } from '@/core/config/constants';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { isEmpty } from '@/core/utils';
import { Toast } from '@/ui/overlays/Toast';

import { CarSelector } from './CarSelector';
import { ALREADY_CHOSEN_TEXT, addGradeToSelection, getPriceStateAndRating } from './chosenCar';
import { getPairEventData, logSheetEvent } from './sheetEvents';
import { useCarPicker, type TapAction } from './useCarPicker';

type Props = {
  /** Where the sheet was opened, for analytics: "community" means the post editor. */
  tabFrom?: string;
  /** Set either `isCarOne` or `isCarTwo`. It says which of the two cars the user picks. */
  isCarOne?: boolean;
  isCarTwo?: boolean;
  /** A car that the user can't pick, because it is the other car of the comparison. */
  otherGradeId?: number;
  handleClose: () => void;
};

/**
 * The content of a `BottomPopup` to pick one of two cars, for a comparison or a vote. Stores the car in
 * `selectionList.carComparisonData`.
 */
export function VsCarSelectSheet({
  tabFrom = '',
  isCarOne = false,
  isCarTwo = false,
  otherGradeId,
  handleClose,
}: Props) {
  const dispatch = useAppDispatch();
  const storedCars = useAppSelector(({ selectionList }) => selectionList.carComparisonData);
  // If a car comes from a link, its ID is a text. So convert all IDs to numbers.
  const chosenIds = [storedCars?.carOne?.gradeId, storedCars?.carTwo?.gradeId, otherGradeId]
    .filter(Boolean)
    .map(Number);
  const isInEditor = tabFrom === 'community';
  const type = isInEditor ? '구매고민' : '차량비교';
  const carLabel = isCarOne ? '첫 번째 차량' : '두 번째 차량';

  /** Sends an event for each tap in the picker, except in the post editor. */
  function logTap(action: TapAction): void {
    if (isInEditor) return;
    logSheetEvent('car_vs_select_sheet_click', {
      from: 'community',
      type,
      action: `${action}_${isCarOne ? 1 : 2}`,
    });
  }

  function logComparisonIfBothCarsChosen({ carOne, carTwo }: VsPair): void {
    if (isEmpty(carOne) || isEmpty(carTwo)) return;
    logSheetEvent('car_vs_select_complete', {
      from: 'community',
      type,
      change: 'N',
      ...getPairEventData(carOne, carTwo),
    });
  }

  const picker = useCarPicker(CAR_COMPARISON_STATUS_LIST, logTap);

  function storeCarAndClose(grade: CarGrade): void {
    if (chosenIds.includes(grade.id_cargrade)) {
      Toast.show(ALREADY_CHOSEN_TEXT);
      return;
    }
    const image = grade.front_side_image_url || grade.front_image_url;
    const pickedCar = {
      ...addGradeToSelection(picker.selection, grade),
      image,
      ...getPriceStateAndRating(grade),
    };
    // Contains only the picked car. The store keeps the other car.
    const changeOfPair: VsPair = {};
    if (isCarOne) changeOfPair.carOne = pickedCar;
    else if (isCarTwo) changeOfPair.carTwo = pickedCar;
    dispatch(handleCarComparisonDataSetAction(changeOfPair));
    logTap('등급 선택');
    logComparisonIfBothCarsChosen({ ...storedCars, ...changeOfPair });
    handleClose();
  }

  function closeWithoutChoice(): void {
    if (tabFrom) logSheetEvent(`${tabFrom}_vs_car_click`, { action: `${carLabel} 선택 팝업 닫기` });
    logSheetEvent('car_select_sheet_click', { from: tabFrom, type, action: '샐렉시트 닫기' });
    handleClose();
  }

  return (
    <CarSelector
      picker={picker}
      titlePrefix={`${carLabel}의 `}
      isStatusTag
      selectedGradeIdList={chosenIds}
      handleGradeClick={storeCarAndClose}
      handleClose={closeWithoutChoice}
    />
  );
}
