import { handleConsultingCarDataSetAction } from '@/cars/selectionListSlice';
import type { CarGrade } from '@/cars/types';
import { CONSULTING_CAR_STATUS_LIST } from '@/core/config/constants';
import { useAppDispatch } from '@/core/state/store';

import { CarSelector } from './CarSelector';
import { addGradeToSelection } from './chosenCar';
import { logSheetEvent, useCarSheetLogger } from './sheetEvents';
import { useCarPicker } from './useCarPicker';

type Props = {
  /** Where the sheet was opened, for analytics: "home" or "community". */
  tabFrom?: string;
  handleClose: () => void;
};

/**
 * The content of a `BottomPopup` to pick a car that the user may want to order. Stores the car in
 * `selectionList.consultingCarData`.
 */
export function ConsultingCarSelectSheet({ tabFrom = '', handleClose }: Props) {
  const dispatch = useAppDispatch();
  const { logTap, logChoice } = useCarSheetLogger(tabFrom === 'home' ? '견적계산' : undefined);
  const picker = useCarPicker(CONSULTING_CAR_STATUS_LIST, logTap);

  function storeCarAndClose(grade: CarGrade): void {
    const car = addGradeToSelection(picker.selection, grade);
    dispatch(handleConsultingCarDataSetAction(car));
    handleClose();
    logChoice('car_sheet_complete', car, { from: tabFrom });
  }

  function closeWithoutChoice(): void {
    if (tabFrom) logSheetEvent('home_estimate_click', { action: '차량 선택 팝업 닫기' });
    handleClose();
  }

  return <CarSelector picker={picker} handleGradeClick={storeCarAndClose} handleClose={closeWithoutChoice} />;
}
