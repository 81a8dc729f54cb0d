import { use } from 'react';

import { sendEvents } from '@/ui/buttons/EventButton';
import { VersionPickerSheet } from '@/ui/modals/VersionPickerSheet';

import { click_events } from '../eventDescriptors';
import { MyCarPriceContext } from '../MyCarPriceContext';

type Props = { isShow: boolean; onClose: () => void };

/** Shows another grade of the last reply. It asks for nothing. */
export function GradeSelectSheet({ isShow, onClose }: Props) {
  const { carGrades, currentCar, setCurrentCar } = use(MyCarPriceContext);

  function choose(grade: string): void {
    const chosen = carGrades.find((car) => car.grade === grade);
    if (chosen && grade !== currentCar.grade) {
      setCurrentCar(chosen);
      sendEvents([click_events['mycarPriceResultCarchangeClick셀렉시트 변경 차량 선택']]);
    }
    onClose();
  }

  function cancel(): void {
    sendEvents([click_events['mycarPriceResultModelselectClick등급 변경 취소']]);
    onClose();
  }

  return (
    <VersionPickerSheet
      headerTitle="등급 선택"
      versionList={carGrades.map(({ grade }) => grade)}
      isSelectedVersion={currentCar.grade}
      isShow={isShow}
      handleVersionItemPress={choose}
      handleModalClose={cancel}
    />
  );
}
