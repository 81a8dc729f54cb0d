/*
 * Connects the picker sheet to `MyCarPriceContext`: the loaded grades fill the list, and a choice
 * replaces `currentCar` for the whole result screen.
 */
import { use } from 'react';

import { sendEvents } from '@/ui/buttons/EventButton';
import { VersionPickerSheet } from '@/ui/modals/VersionPickerSheet';

import { click_events } from '../eventDescriptors';
import { MyCarPriceContext } from '../MyCarPriceContext';

type Props = { isShow: boolean; onClose: () => void };

/** Lets the user choose another grade of the car. The prices of all grades are loaded already. */
export function GradeSelectSheet({ isShow, onClose }: Props) {
  const { carGrades, currentCar, setCurrentCar } = use(MyCarPriceContext);

  // The picker returns only the name of the grade, so the record is looked up by it. Choosing the
  // current grade changes nothing and sends no event, but still closes the sheet.
  function selectGrade(grade: string): void {
    const selectedCar = carGrades.find((car) => car.grade === grade);
    if (selectedCar && grade !== currentCar.grade) {
      setCurrentCar(selectedCar);
      sendEvents([click_events['mycarPriceResultCarchangeClick셀렉시트 변경 차량 선택']]);
    }
    onClose();
  }

  // Leaves `currentCar` as it is, and sends an event of its own.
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
      handleVersionItemPress={selectGrade}
      handleModalClose={cancel}
    />
  );
}
