import { useState } from 'react';

import { useHardwareBack } from '@/core/navigation/useHardwareBack';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { HeaderStyles } from '@/ui/headers/HeaderStyles';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { Popup } from '@/ui/overlays/Popup';

import { hasUnsavedInputAbove, replaceWithHome, openPlateForm } from './leaveResult';
import { click_events } from '../eventDescriptors';

export const MY_CAR_PRICE_TITLE = '내 차 시세';

/** The header of the result, with a button for looking up another car. */
export function MyCarPriceHeader() {
  const navigation = useScreenNavigation<'MyCarPrice'>();
  const { form } = useRouteParams<'MyCarPrice'>();
  // Remember this from the first render. If the user opens a price alert, which is a push notification, while this
  // screen is open, the route loses its `form`.
  const [wasOpenedWithForm] = useState(Boolean(form));

  /**
   * Normally the plate form has opened the result. The user has finished that form, so this function skips it and goes
   * back to the first screen. If a price alert has opened the result, or if unsaved input would be lost, the function
   * goes back by one screen.
   */
  function goBack(): void {
    if (!navigation.canGoBack()) return replaceWithHome();
    const canSkipPlateForm = wasOpenedWithForm && !hasUnsavedInputAbove();
    if (canSkipPlateForm) navigation.popToTop();
    else navigation.goBack();
  }

  useHardwareBack(() => {
    goBack();
    return true;
  });

  const confirmLookupOfAnotherCar = () =>
    Popup.show({
      title: '조회했던 차량은 저장되지 않습니다.',
      description: '새로운 차량의 시세를 조회할까요?',
      leftButtonTitle: '취소',
      rightButtonTitle: '네, 조회할래요!',
      rightButtonPressed: () => openPlateForm({ canReuseOpenForm: !wasOpenedWithForm }),
    });

  return (
    <ScreenHeader
      title={MY_CAR_PRICE_TITLE}
      handleLeftClick={goBack}
      rightComponent={
        <EventButton
          events={[click_events['mycarPriceResultCarchangeClick차량 변경 버튼']]}
          hitSlop={hitSlop10}
          onPress={confirmLookupOfAnotherCar}
        >
          <HeaderStyles.Text color={Colors.base.grey600}>차량 변경</HeaderStyles.Text>
        </EventButton>
      }
    />
  );
}
