/*
 * Puts the car pickers on one page, each behind a button and next to the cars chosen so far. A
 * picker writes its choice to the store, `CarPickers` reads it back from there, and `PickerField`
 * prints it. The choice therefore never passes through the field itself, which only knows whether
 * its popup is open.
 */
import { useState, type ReactNode } from 'react';
import { View } from 'react-native';

import { CarSelectSheet } from '@/cars/pickers/CarSelectSheet';
import { CarTagSelectSheet } from '@/cars/pickers/CarTagSelectSheet';
import { ConsultingCarSelectSheet } from '@/cars/pickers/ConsultingCarSelectSheet';
import { VsCarSelectSheet } from '@/cars/pickers/VsCarSelectSheet';
import type { CarSelection } from '@/cars/types';
import { useAppSelector } from '@/core/state/store';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { ToastView } from '@/ui/overlays/Toast';
import { Typography } from '@/ui/text/Typography';

import type { Exhibit } from './exhibit';

type PickerFieldProps = {
  name: string;
  /**
   * A slot is undefined until a car has been chosen for it.
   */
  cars: (CarSelection | undefined)[];
  /**
   * Gets the function that closes the popup, so the picker can close itself.
   */
  children: (close: () => void) => ReactNode;
};

/** A form field for cars: a button that opens the picker, and the chosen cars, which the picker has put into the store. */
function PickerField({ name, cars, children }: PickerFieldProps) {
  const [isShow, setIsShow] = useState(false);
  const close = () => setIsShow(false);
  // A car without a model adds nothing to the list. Missing parts at the end become spaces that
  // `trim` removes: brand "A" and model "B" alone give "A B".
  const names = cars.flatMap((car) =>
    car?.model ? [car.brand, car.model, car.year, car.grade].join(' ').trim() : [],
  );
  return (
    <View style={{ margin: 8, gap: 4 }}>
      <FullWidthButton text={name} onPress={() => setIsShow(true)} />
      <Typography.D12 role="status" aria-label={name}>
        {names.join(', ')}
      </Typography.D12>
      <BottomPopup isShow={isShow} handleClose={close}>
        {children(close)}
      </BottomPopup>
    </View>
  );
}

function CarPickers() {
  const { carData, carTagData, consultingCarData, carComparisonData } = useAppSelector(
    ({ selectionList }) => selectionList,
  );
  return (
    <>
      <PickerField name="차량 선택" cars={[carData]}>
        {(close) => <CarSelectSheet handleClose={close} />}
      </PickerField>
      <PickerField name="차량 태그" cars={Object.values(carTagData ?? {})}>
        {(close) => <CarTagSelectSheet handleClose={close} />}
      </PickerField>
      <PickerField name="견적 계산" cars={[consultingCarData]}>
        {(close) => <ConsultingCarSelectSheet tabFrom="home" handleClose={close} />}
      </PickerField>
      <PickerField name="첫 번째 차량" cars={[carComparisonData?.carOne]}>
        {(close) => <VsCarSelectSheet isCarOne tabFrom="search" handleClose={close} />}
      </PickerField>
      <PickerField name="두 번째 차량" cars={[carComparisonData?.carTwo]}>
        {(close) => <VsCarSelectSheet isCarTwo tabFrom="search" handleClose={close} />}
      </PickerField>
      <ToastView />
    </>
  );
}

/**
 * `CarPickers` calls a hook, so `render` has to run while React renders.
 */
export const pickers: Exhibit[] = [{ name: 'car-pickers', render: CarPickers }];
