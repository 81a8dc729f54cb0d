import { useState } from 'react';

import { useHardwareBack } from '@/core/navigation/useHardwareBack';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { HeaderStyles } from '@/ui/headers/HeaderStyles';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { Popup } from '@/ui/overlays/Popup';

import { isWritingAbove, replaceByHome, startOver } from './leaveResult';
import { click_events } from '../eventDescriptors';

export const TITLE = '내 차 시세';

export function MyCarPriceHeader() {
  const navigation = useScreenNavigation<'MyCarPrice'>();
  const { form } = useRouteParams<'MyCarPrice'>();
  // A price alert that is tapped here leads to this very screen, and takes the form from its route.
  const [isFromForm] = useState(Boolean(form));

  /**
   * Past the plate form that has led here, but not past one over which a price alert was tapped, nor past what is being
   * written.
   */
  function goBack(): void {
    if (!navigation.canGoBack()) replaceByHome();
    else if (isFromForm && !isWritingAbove()) navigation.popToTop();
    else navigation.goBack();
  }

  useHardwareBack(() => {
    goBack();
    return true;
  });

  const offerAnotherCar = () =>
    Popup.show({
      title: '조회했던 차량은 저장되지 않습니다.',
      description: '새로운 차량의 시세를 조회할까요?',
      leftButtonTitle: '취소',
      rightButtonTitle: '네, 조회할래요!',
      rightButtonPressed: () => startOver(!isFromForm),
    });

  return (
    <ScreenHeader
      title={TITLE}
      handleLeftClick={goBack}
      rightComponent={
        <EventButton
          events={[click_events['mycarPriceResultCarchangeClick차량 변경 버튼']]}
          hitSlop={hitSlop10}
          onPress={offerAnotherCar}
        >
          <HeaderStyles.Text color={Colors.base.grey600}>차량 변경</HeaderStyles.Text>
        </EventButton>
      }
    />
  );
}
