import { use, useRef, useState } from 'react';
import { StyleSheet, type TextInputInstance } from 'react-native';

import { addComma } from '@/core/format';
import { sendEvents } from '@/ui/buttons/EventButton';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { cleanMileage } from '@/ui/inputs/cleanText';
import { LabeledInput } from '@/ui/inputs/TextInputs';
import { KeyboardAvoider } from '@/ui/keyboard/KeyboardAvoider';
import { VoidSpace } from '@/ui/layout/Placeholders';
import { Typography } from '@/ui/text/Typography';

import { click_events } from '../eventDescriptors';
import { MyCarPriceContext } from '../MyCarPriceContext';
import { FormSheet } from '../sheet/FormSheet';
import type { MyCarPriceRecord } from '../types';

type Props = { isShow: boolean; onClose: () => void };

type SheetState = {
  /** The car from which `mileage` was copied. */
  car: MyCarPriceRecord;
  /** The text that the input shows until the user types something. */
  mileage: string;
  /** How often the sheet was closed. Text that was typed before the last closing is not shown again. */
  closeCount: number;
};

const createSheetState = (car: MyCarPriceRecord, closeCount: number): SheetState => ({
  car,
  mileage: Number.isFinite(car.driveDistance) ? addComma(car.driveDistance) : '',
  closeCount,
});

/** A sheet on which the user corrects the mileage. After that, the price is looked up again. */
export function MileageEditSheet({ isShow, onClose }: Props) {
  const { currentCar, fetchData } = use(MyCarPriceContext);
  const [state, setState] = useState(() => createSheetState(currentCar, 0));
  // A new price may load while the sheet is open. The typed text stays then, because `closeCount` is the same.
  const hasNewPrice = state.car !== currentCar;
  if (hasNewPrice) setState(createSheetState(currentCar, state.closeCount));

  function submit(mileage: string): void {
    sendEvents([click_events['mycarPriceResultDistanceClick주행거리 수정 버튼']]);
    // The sheet shows the new mileage when it is opened again.
    setState({ ...state, mileage, closeCount: state.closeCount + 1 });
    if (mileage) fetchData({ distance: mileage });
    onClose();
  }

  function cancel(): void {
    setState(createSheetState(currentCar, state.closeCount + 1));
    onClose();
  }

  return (
    <FormSheet title="주행거리 수정" isShow={isShow} onClose={cancel}>
      <MileageForm state={state} onSubmit={submit} />
    </FormSheet>
  );
}

type FormProps = { state: SheetState; onSubmit: (mileage: string) => void };

/** The input for the mileage. It shows the known mileage until the user types something. */
function MileageForm({ state, onSubmit }: FormProps) {
  const [typed, setTyped] = useState<{ text: string; closeCount: number }>();
  const wasTypedSinceOpening = typed?.closeCount === state.closeCount;
  const mileage = wasTypedSinceOpening ? typed.text : state.mileage;
  // The ref is never read here. But `LabeledInput` only focuses an input that has an `inputRef`.
  const input = useRef<TextInputInstance>(null);
  return (
    <KeyboardAvoider>
      <Typography.H20 style={styles.heading}>
        주행거리를 입력하면 더 정확한 시세 조회가 가능해요.
      </Typography.H20>
      <LabeledInput
        inputRef={input}
        label="주행거리(km)"
        guideLabel="*초기 주행거리는 15,000 km/년 으로 설정되어 있습니다. "
        placeholder="주행거리를 입력해주세요"
        keyboardType="numeric"
        clean={cleanMileage}
        value={mileage}
        onChangeText={(text) => setTyped({ text, closeCount: state.closeCount })}
      />
      <VoidSpace height={30} />
      <FullWidthButton text="수정하기" onPress={() => onSubmit(mileage)} />
    </KeyboardAvoider>
  );
}

const styles = StyleSheet.create({
  // With this width, the text is divided into two lines of about the same length.
  heading: { maxWidth: 250, marginTop: 12, marginBottom: 40, lineHeight: 28 },
});
