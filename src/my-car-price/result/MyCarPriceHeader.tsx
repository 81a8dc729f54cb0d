import { useState } from 'react';

import { hasUnsavedInput } from '@/core/navigation/leaveGuard';
import { getOpenScreens } from '@/core/navigation/navigation';
import { useHardwareBack } from '@/core/navigation/useHardwareBack';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { HeaderStyles } from '@/ui/headers/HeaderStyles';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { Popup } from '@/ui/overlays/Popup';

import { replaceWithHome, openPlateForm } from './leaveResult';
import { click_events } from '../eventDescriptors';

export const MY_CAR_PRICE_TITLE = '내 차 시세';

/** The header of the result, with a button for looking up another car. */
export function MyCarPriceHeader() {
  const navigation = useScreenNavigation<'MyCarPrice'>();
  const { form } = useRouteParams<'MyCarPrice'>();
  // True if the form for the number plate has opened the result, and not a link or a push. Keep the first value,
  // because a push that is opened later removes the `form` from the route.
  const [wasOpenedByPlateForm] = useState(Boolean(form));

  /** Goes back. If the plate form has opened the result, this skips the form, because the user has finished it. */
  function goBack(): void {
    if (!navigation.canGoBack()) return replaceWithHome();
    // `popToTop` closes all screens except the lowest one. Don't use it if one of them has unsaved input.
    const canSkipPlateForm = wasOpenedByPlateForm && !getOpenScreens().some(hasUnsavedInput);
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
      // If the plate form has opened this result, it still contains the old car. Then open a new, empty form.
      rightButtonPressed: () => openPlateForm({ canReuseOpenForm: !wasOpenedByPlateForm }),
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
