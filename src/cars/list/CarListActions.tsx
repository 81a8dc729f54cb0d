import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { CAR_STATUS_TYPE as STATE } from '@/core/config/constants';
import { isWeb } from '@/core/config/platformFlags';
import { navigate } from '@/core/navigation/navigation';
import { CAR_MATCH, ESTIMATE_CALCULATOR, RELATED_POST } from '@/core/navigation/routeNames';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { CenterModal } from '@/ui/modals/CenterModal';
import { lazyScreen } from '@/ui/screens/lazyScreen';
import { Typography } from '@/ui/text/Typography';

import { handleCarComparisonDataSetAction, handleSelectionDataResetAction } from '../selectionListSlice';
import { ACTIONS_HEIGHT } from './actionsHeight';
import { AppDownloadPrompt } from './AppDownloadPrompt';
import type { CarListItem } from './types';

const VsCarSelectSheet = lazyScreen(async () => ({
  default: (await import('../pickers/VsCarSelectSheet')).VsCarSelectSheet,
}));

const from = 'interest_car';
const ESTIMABLE_STATES: readonly number[] = [
  STATE.preOrder,
  STATE.sale,
  STATE.needingToWait,
  STATE.smallQuantity,
];

type Props = Pick<CarListItem, 'state' | 'brand' | 'model' | 'grade' | 'rating' | 'price'> & {
  isBookmark?: boolean;
  gradeId: number;
  year: CarListItem['model_year'];
  image: CarListItem['front_side_image_url'];
  discountRate: CarListItem['discount_rate'];
  /** Has no effect. The buttons use the values above. */
  item?: CarListItem;
};

/**
 * Three buttons under a car in a list. They open posts about the car, a comparison with another car, and an estimate.
 */
export default function CarListActions({ isBookmark, item: _, ...car }: Props) {
  const { gradeId, brand, model } = car;
  const dispatch = useAppDispatch();
  const comparedCars = useAppSelector((state) => state.selectionList.carComparisonData);
  /** The compared cars from before the sheet was opened. An open post editor may still need them. */
  const [previousCars, setPreviousCars] = useState(comparedCars);
  const [isSheetShown, setIsSheetShown] = useState(false);
  const [isPromptShown, setIsPromptShown] = useState(false);
  const isEstimable = ESTIMABLE_STATES.includes(car.state);

  function logButtonClick(action: string): void {
    const name = isBookmark ? 'home_liked_car_bookmark_car_click' : 'home_liked_car_viewed_car_click';
    logAction(name, action);
  }

  function openRelatedPosts(): void {
    navigate(RELATED_POST, { ...car, from });
    logButtonClick('관련글');
  }

  /** Opens the sheet in which the user picks the second car of the comparison. */
  function openSecondCarPicker(): void {
    // Empty `carComparisonData`, in which the sheet stores the picked car. `compare` restores the previous cars.
    setPreviousCars(comparedCars);
    dispatch(handleSelectionDataResetAction('carComparisonData'));
    setIsSheetShown(true);
    logButtonClick('차량비교');
  }

  function closeSecondCarPicker(): void {
    setIsSheetShown(false);
    logButtonClick('차량비교'); // The same event as for opening the sheet.
  }

  /** Restores the compared cars that `openSecondCarPicker` has removed from the store. */
  function restorePreviousCars(): void {
    dispatch(handleSelectionDataResetAction('carComparisonData'));
    if (previousCars) dispatch(handleCarComparisonDataSetAction(previousCars));
  }

  /** Called when the sheet with the car picker has closed. Opens the comparison if the user has picked a second car. */
  function compare(): void {
    // The sheet has stored the picked car as `carTwo`.
    const secondCompareId = comparedCars?.carTwo?.gradeId;
    if (secondCompareId) navigate(CAR_MATCH, { firstCompareId: gradeId, secondCompareId, from });
    restorePreviousCars();
  }

  function openEstimateCalculator(): void {
    navigate(ESTIMATE_CALCULATOR, { gradeId, from });
    sendLogEvent(
      { braze: 'interest_car_estimate_click' },
      { braze: { created: new Date().toISOString(), brand, model } },
    );
  }

  /** Opens the estimate calculator. The website has none, and offers to download the app instead. */
  function estimate(): void {
    if (isEstimable) {
      if (isWeb) setIsPromptShown(true);
      else openEstimateCalculator();
    }
    logButtonClick('견적 계산');
  }

  const closePrompt = () => setIsPromptShown(false);
  return (
    <View style={styles.row} pointerEvents="box-none">
      <ActionButton label="관련글" variant="outlined" onPress={openRelatedPosts} />
      <ActionButton label="차량비교" variant="outlined" onPress={openSecondCarPicker} />
      <ActionButton label="견적 계산" variant={isEstimable ? 'filled' : 'greyed'} onPress={estimate} />
      <BottomPopup
        isShow={isSheetShown}
        accessibilityLabel="비교할 차량 선택"
        handleClose={closeSecondCarPicker}
        handleNextModalShow={compare}
      >
        <VsCarSelectSheet isCarTwo otherGradeId={gradeId} handleClose={closeSecondCarPicker} />
      </BottomPopup>
      <CenterModal isShow={isPromptShown} handleClose={closePrompt}>
        <AppDownloadPrompt handleClose={closePrompt} />
      </CenterModal>
    </View>
  );
}

const { white, black, grey200, grey300, grey500 } = Colors.base;
const BUTTON_VARIANTS = {
  outlined: { backgroundColor: white, borderColor: grey300, color: black },
  filled: { backgroundColor: black, borderColor: black, color: white },
  greyed: { backgroundColor: grey200, borderColor: grey200, color: grey500 },
};

type ActionButtonProps = { label: string; variant: keyof typeof BUTTON_VARIANTS; onPress: () => void };

function ActionButton({ label, variant, onPress }: ActionButtonProps) {
  const { color, ...buttonColors } = BUTTON_VARIANTS[variant];
  // A greyed button can be pressed, but doesn't fade while it is pressed.
  const pressedLook = variant === 'greyed' && { activeOpacity: 1 };
  return (
    <EventButton style={[styles.button, buttonColors]} {...pressedLook} onPress={onPress}>
      <Typography.L12 color={color}>{label}</Typography.L12>
    </EventButton>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between' },
  button: {
    width: '31%',
    height: ACTIONS_HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 4,
  },
});
