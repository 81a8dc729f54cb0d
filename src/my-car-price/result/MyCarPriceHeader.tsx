import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { HeaderStyles } from '@/ui/headers/HeaderStyles';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { Popup } from '@/ui/overlays/Popup';

import { startOver } from './leaveResult';
import { click_events } from '../eventDescriptors';

export const TITLE = '내 차 시세';

export function MyCarPriceHeader() {
  const offerAnotherCar = () =>
    Popup.show({
      title: '조회했던 차량은 저장되지 않습니다.',
      description: '새로운 차량의 시세를 조회할까요?',
      leftButtonTitle: '취소',
      rightButtonTitle: '네, 조회할래요!',
      rightButtonPressed: startOver,
    });

  return (
    <ScreenHeader
      title={TITLE}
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
