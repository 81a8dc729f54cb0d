import { handleConsultingCarDataSetAction } from '@/cars/selectionListSlice';
import type { CarGrade } from '@/cars/types';
import { CONSULTING_CAR_STATUS_LIST } from '@/core/config/constants';
import { useAppDispatch } from '@/core/state/store';

import { CarSelector } from './CarSelector';
import { withGrade } from './chosenCar';
import { logSheetEvent, useSheetEvents } from './sheetEvents';
import { useCarPicker } from './useCarPicker';

type Props = {
  /** The host's name in analytics: "home" or "community". */
  tabFrom?: string;
  handleClose: () => void;
};

/** Picks a grade that can be ordered, into `consultingCarData`. Stands in a `BottomPopup`. */
export function ConsultingCarSelectSheet({ tabFrom = '', handleClose }: Props) {
  const dispatch = useAppDispatch();
  const { reportStep, reportChoice } = useSheetEvents(tabFrom === 'home' ? '견적계산' : undefined);
  const walk = useCarPicker(CONSULTING_CAR_STATUS_LIST, reportStep);

  function choose(grade: CarGrade): void {
    const car = withGrade(walk.draft, grade);
    dispatch(handleConsultingCarDataSetAction(car));
    handleClose();
    reportChoice('car_sheet_complete', car, { from: tabFrom });
  }

  function giveUp(): void {
    if (tabFrom) logSheetEvent('home_estimate_click', { action: '차량 선택 팝업 닫기' });
    handleClose();
  }

  return <CarSelector picker={walk} handleGradeClick={choose} handleClose={giveUp} />;
}
