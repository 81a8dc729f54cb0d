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
const ESTIMABLE: readonly number[] = [STATE.preOrder, STATE.sale, STATE.needingToWait, STATE.smallQuantity];

type Props = Pick<CarListItem, 'state' | 'brand' | 'model' | 'grade' | 'rating' | 'price'> & {
  isBookmark?: boolean;
  gradeId: number;
  year: CarListItem['model_year'];
  image: CarListItem['front_side_image_url'];
  discountRate: CarListItem['discount_rate'];
  /** The whole row. The buttons go by the values above. */
  item?: CarListItem;
};

/** The three buttons under a car that the user is interested in. */
export default function CarListActions({ isBookmark, item: _, ...car }: Props) {
  const { gradeId, brand, model } = car;
  const dispatch = useAppDispatch();
  const pair = useAppSelector((state) => state.selectionList.carComparisonData);
  const [formerPair, setFormerPair] = useState(pair);
  const [isSheetShown, setIsSheetShown] = useState(false);
  const [isPromptShown, setIsPromptShown] = useState(false);
  const isEstimable = ESTIMABLE.includes(car.state);

  function report(action: string): void {
    const name = isBookmark ? 'home_liked_car_bookmark_car_click' : 'home_liked_car_viewed_car_click';
    logAction(name, action);
  }

  function openRelatedPosts(): void {
    navigate(RELATED_POST, { ...car, from });
    report('관련글');
  }

  function showSheet(isShown: boolean): void {
    // Cars left over from an earlier comparison would be refused by the sheet, or taken for its result.
    if (isShown) {
      setFormerPair(pair);
      dispatch(handleSelectionDataResetAction('carComparisonData'));
    }
    setIsSheetShown(isShown);
    report('차량비교');
  }

  function compare(): void {
    const secondCompareId = pair?.carTwo?.gradeId;
    if (secondCompareId) navigate(CAR_MATCH, { firstCompareId: gradeId, secondCompareId, from });
    // The list may have been opened above a post, whose vote stands there.
    dispatch(handleSelectionDataResetAction('carComparisonData'));
    if (formerPair) dispatch(handleCarComparisonDataSetAction(formerPair));
  }

  function estimate(): void {
    if (isEstimable && isWeb) setIsPromptShown(true);
    if (isEstimable && !isWeb) {
      navigate(ESTIMATE_CALCULATOR, { gradeId, from });
      sendLogEvent(
        { braze: 'interest_car_estimate_click' },
        { braze: { created: new Date().toISOString(), brand, model } },
      );
    }
    report('견적 계산');
  }

  const closeSheet = () => showSheet(false);
  const closePrompt = () => setIsPromptShown(false);
  return (
    <View style={styles.row} pointerEvents="box-none">
      <ActionButton label="관련글" look="outlined" onPress={openRelatedPosts} />
      <ActionButton label="차량비교" look="outlined" onPress={() => showSheet(true)} />
      <ActionButton label="견적 계산" look={isEstimable ? 'filled' : 'greyed'} onPress={estimate} />
      <BottomPopup
        isShow={isSheetShown}
        accessibilityLabel="비교할 차량 선택"
        handleClose={closeSheet}
        handleNextModalShow={compare}
      >
        <VsCarSelectSheet isCarTwo otherGradeId={gradeId} handleClose={closeSheet} />
      </BottomPopup>
      <CenterModal isShow={isPromptShown} handleClose={closePrompt}>
        <AppDownloadPrompt handleClose={closePrompt} />
      </CenterModal>
    </View>
  );
}

const { white, black, grey200, grey300, grey500 } = Colors.base;
const LOOKS = {
  outlined: { backgroundColor: white, borderColor: grey300, color: black },
  filled: { backgroundColor: black, borderColor: black, color: white },
  greyed: { backgroundColor: grey200, borderColor: grey200, color: grey500 },
};

type ActionButtonProps = { label: string; look: keyof typeof LOOKS; onPress: () => void };

function ActionButton({ label, look, onPress }: ActionButtonProps) {
  const { color, ...colors } = LOOKS[look];
  return (
    <EventButton
      style={[styles.button, colors]}
      {...(look === 'greyed' && { activeOpacity: 1 })}
      onPress={onPress}
    >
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
