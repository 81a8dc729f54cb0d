import { handleCarComparisonDataSetAction } from '@/cars/selectionListSlice';
import type { CarGrade } from '@/cars/types';
import { CAR_COMPARISON_STATUS_LIST } from '@/core/config/constants';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { isEmpty } from '@/core/utils';
import { Toast } from '@/ui/overlays/Toast';

import { CarSelector } from './CarSelector';
import { ALREADY_CHOSEN, cardFieldsOf, withGrade } from './chosenCar';
import { getPairEventData, logSheetEvent } from './sheetEvents';
import { useCarPicker, type WalkStep } from './useCarPicker';

type Props = {
  /** The host's name in analytics: "community" for the post editor. */
  tabFrom?: string;
  /** A host sets one of the two. */
  isCarOne?: boolean;
  isCarTwo?: boolean;
  /** The other car, where the host keeps it outside `carComparisonData`. It is refused like a stored one. */
  otherGradeId?: number;
  handleClose: () => void;
};

/** Picks one of the two cars of `carComparisonData`. Stands in a `BottomPopup`. */
export function VsCarSelectSheet({
  tabFrom = '',
  isCarOne = false,
  isCarTwo = false,
  otherGradeId,
  handleClose,
}: Props) {
  const dispatch = useAppDispatch();
  const stored = useAppSelector(({ selectionList }) => selectionList.carComparisonData);
  // The id of a car that came from a link is a text.
  const chosenIds = [stored?.carOne?.gradeId, stored?.carTwo?.gradeId, otherGradeId].flatMap((id) =>
    id ? Number(id) : [],
  );
  const isInEditor = tabFrom === 'community';
  const type = isInEditor ? '구매고민' : '차량비교';
  const which = isCarOne ? '첫 번째 차량' : '두 번째 차량';

  function reportStep(step: WalkStep): void {
    if (isInEditor) return;
    logSheetEvent('car_vs_select_sheet_click', {
      from: 'community',
      type,
      action: `${step}_${isCarOne ? 1 : 2}`,
    });
  }

  const walk = useCarPicker(CAR_COMPARISON_STATUS_LIST, reportStep);

  function choose(grade: CarGrade): void {
    if (chosenIds.includes(grade.id_cargrade)) {
      Toast.show(ALREADY_CHOSEN);
      return;
    }
    const image = grade.front_side_image_url || grade.front_image_url;
    const car = { ...withGrade(walk.draft, grade), image, ...cardFieldsOf(grade) };
    const picked = isCarOne ? { carOne: car } : isCarTwo && { carTwo: car };
    if (picked) dispatch(handleCarComparisonDataSetAction(picked));
    reportStep('등급 선택');
    const { carOne, carTwo } = { ...stored, ...picked };
    if (picked && !isEmpty(carOne) && !isEmpty(carTwo)) {
      logSheetEvent('car_vs_select_complete', {
        from: 'community',
        type,
        change: 'N',
        ...getPairEventData(carOne, carTwo),
      });
    }
    handleClose();
  }

  function giveUp(): void {
    if (tabFrom) logSheetEvent(`${tabFrom}_vs_car_click`, { action: `${which} 선택 팝업 닫기` });
    logSheetEvent('car_select_sheet_click', { from: tabFrom, type, action: '샐렉시트 닫기' });
    handleClose();
  }

  return (
    <CarSelector
      picker={walk}
      titlePrefix={`${which}의 `}
      isStatusTag
      selectedGradeIdList={chosenIds}
      handleGradeClick={choose}
      handleClose={giveUp}
    />
  );
}
