/*
 * Recommends a second car to a user who has just requested a consultation, and requests one about
 * that car with a single tap. A tap on accept goes through `useSending` to `acceptOffer`, which
 * sends the request, closes the popup, refreshes the list and reports the answer. Meanwhile a flag
 * in the store shows the loading overlay and disables the button. Declining closes the popup and
 * notes in the store that no further offer should appear during this visit.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { CarPicture } from '@/cars/cards/CarPicture';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { convertNumToKrw, joinTexts, removeYearHead } from '@/core/format';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { HomeIndicatorSpace } from '@/ui/modals/HomeIndicatorSpace';
import { useModalTitleId } from '@/ui/modals/ModalLayer';
import { Toast } from '@/ui/overlays/Toast';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { useSending } from '@/ui/overlays/useSending';
import { Typography } from '@/ui/text/Typography';

import {
  handleEstimateRecommendPopupAction,
  handleRecommendOneClickLoadAction,
  handleRecommendOneClickSuccessAction,
} from './myPageSlice';
import { ownRequestTracker, sendOneClickRequest } from './sendOneClickRequest';
import { SideBySideButtons } from './SideBySideButtons';
import type { OneClickOffer } from './types';

/**
 * `handleClose` also reports '괜찮아요' to analytics, whichever button leads to it. `refresh` scrolls
 * the list to the top, where the new request appears.
 */
type Props = { offer: OneClickOffer; refresh: () => void; handleClose: () => void };

/** Reports to analytics whether the user has accepted or declined the recommended car. */
export const reportOfferAnswer = (answer: { action: string; label?: string }) =>
  sendLogEvent({ airbridge: 'mypage_estimate_recommend_car_click' }, { airbridge: answer });

/**
 * Adds the conditions only if both are known: '할부' with 48 and 30 becomes '할부(48개월 / 선납금 30%)'. If
 * one is missing, the name stands alone.
 */
function describeBuyType({ buyTypeName, term, deposit }: OneClickOffer['buyTypeInfo']): string {
  // The type check is needed because `null >= 0` is true in JavaScript. A value of 0 counts as
  // known.
  const hasConditions = [term, deposit].every((value) => typeof value === 'number' && value >= 0);
  return hasConditions ? `${buyTypeName}(${term}개월 / 선납금 ${deposit}%)` : buyTypeName;
}

/** Recommends another car. With one tap, the user can request a consultation about that car too. */
export function RecommendCarPopup({ offer, refresh, handleClose }: Props) {
  const dispatch = useAppDispatch();
  const isSending = useAppSelector((state) => state.myPage.isRecommendOneClickLoading);
  const { targetCar, recommendedCar, buyTypeInfo } = offer;
  // `discountRate` and `discountedPrice` can be undefined, and each is then left out below. The
  // check is for undefined only, so a rate of 0 is shown as '0%'.
  const { img, cargradeId, brand, model, year, grade, discountRate, discountedPrice } = recommendedCar;

  // To notice a duplicate, `sendOneClickRequest` needs the member's earlier requests. Load them before the first tap.
  useEffect(() => ownRequestTracker.prepare(), []);

  useLoadingOverlay(isSending);

  // Sends no report of its own, because `handleClose` does that. The flag stays false through
  // later refreshes, until the estimate box closes and sets it to true again.
  function declineOffer(): void {
    handleClose();
    dispatch(handleEstimateRecommendPopupAction(false));
  }

  // Does not change the flag that `declineOffer` sets, because the user has not declined.
  function closeAndRefreshList(): void {
    handleClose();
    refresh();
  }

  /** Requests a consultation about the recommended car. */
  async function acceptOffer(): Promise<void> {
    // Shows the loading overlay.
    dispatch(handleRecommendOneClickLoadAction());
    // There is no `catch`: an error skips the toast, the closing and the report, and passes on to
    // `useSending`. The popup stays open, so the user can tap again.
    try {
      await sendOneClickRequest(offer);
      Toast.show('신청이 완료되었습니다.');
      closeAndRefreshList();
      // Comes after the request has succeeded, so a failed attempt is not reported as accepted.
      // The label starts with the requested grade and then names the recommended one, as in '1029
      // / 1155 기아 K8'.
      reportOfferAnswer({
        action: '원클릭 상담신청',
        label: `${targetCar.id} / ${cargradeId} ${brand} ${model} ${year} ${grade}`,
      });
    } finally {
      // Hides the loading overlay. In spite of the action's name, also after a failure.
      dispatch(handleRecommendOneClickSuccessAction());
    }
  }
  // The text is the toast after a failure. `openFound` closes the popup and refreshes the list
  // just as a successful request does.
  const { send } = useSending(acceptOffer, '오류가 발생하였습니다.', {
    item: 'consultation',
    openFound: closeAndRefreshList,
  });

  return (
    <View style={styles.popup}>
      <Typography.H20 nativeID={useModalTitleId()} role="heading">
        {`${targetCar.title}와\n가장 많이 비교된 차량`}
      </Typography.H20>
      <Typography.P13 color={Colors.base.grey700}>
        추가 상담을 통해 충분히 비교하고 구매하세요! 👀
      </Typography.P13>
      <View style={styles.car}>
        <CarPicture uri={img} />
        <View style={styles.names}>
          <Typography.H16>{joinTexts(brand, model, year && `${removeYearHead(year)}년식`)}</Typography.H16>
          <Typography.L12 color={Colors.base.grey600}>{grade}</Typography.L12>
          <Typography.H16>
            {discountRate !== undefined && (
              <Typography.H16 color={Colors.primary.red_kavrin}>{`${discountRate}%`}</Typography.H16>
            )}
            {discountedPrice !== undefined && (
              <>
                {`  ${convertNumToKrw(discountedPrice)}`}
                <Typography.L12> 만원</Typography.L12>
              </>
            )}
          </Typography.H16>
        </View>
      </View>
      <View style={styles.buyType}>
        <Typography.L13 color={Colors.base.grey600}>구매방식</Typography.L13>
        <Typography.L13>{describeBuyType(buyTypeInfo)}</Typography.L13>
      </View>
      <SideBySideButtons
        buttons={[
          {
            label: '괜찮아요',
            backgroundColor: Colors.base.grey200,
            color: Colors.base.grey800,
            onPress: declineOffer,
          },
          {
            label: '원클릭 상담 신청',
            backgroundColor: Colors.primary.red_kavrin,
            disabled: isSending,
            // The arrow function keeps the press event from reaching `send` as an argument.
            onPress: () => send(),
          },
        ]}
      />
      <HomeIndicatorSpace />
    </View>
  );
}

const styles = StyleSheet.create({
  popup: { padding: 20, paddingTop: 28, gap: 8 },
  car: { flexDirection: 'row', alignItems: 'center', gap: 20, marginVertical: 16 },
  names: { flex: 1, gap: 4 },
  buyType: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    marginBottom: 16,
    padding: 16,
    borderRadius: 4,
    backgroundColor: Colors.base.grey100,
  },
});
