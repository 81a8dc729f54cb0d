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

/**
 * `mileage` is the text that the form shows until the user types something. It changes when another price has loaded,
 * which may happen while the sheet is open.
 *
 * `editSession` is replaced by a new object whenever the sheet closes. The form shows the typed text only until then.
 */
type SheetState = { car: MyCarPriceRecord; mileage: string; editSession: object };

const createSheetState = (car: MyCarPriceRecord, editSession: object = {}): SheetState => ({
  car,
  mileage: Number.isFinite(car.driveDistance) ? addComma(car.driveDistance) : '',
  editSession,
});

/** A sheet on which the user corrects the mileage. After that, the price is looked up again. */
export function MileageEditSheet({ isShow, onClose }: Props) {
  const { currentCar, fetchData } = use(MyCarPriceContext);
  const [state, setState] = useState(() => createSheetState(currentCar));
  const hasNewPrice = state.car !== currentCar;
  if (hasNewPrice) setState(createSheetState(currentCar, state.editSession));

  function submit(mileage: string): void {
    sendEvents([click_events['mycarPriceResultDistanceClick주행거리 수정 버튼']]);
    setState({ ...state, mileage, editSession: {} });
    if (mileage) fetchData({ distance: mileage });
    onClose();
  }

  function cancel(): void {
    setState(createSheetState(currentCar));
    onClose();
  }

  return (
    <FormSheet title="주행거리 수정" isShow={isShow} onClose={cancel}>
      <MileageForm state={state} onSubmit={submit} />
    </FormSheet>
  );
}

type FormProps = { state: SheetState; onSubmit: (mileage: string) => void };

/** Shows the text that the user has typed since the sheet was opened. Without such a text, shows the known mileage. */
function MileageForm({ state, onSubmit }: FormProps) {
  const [typed, setTyped] = useState<{ text: string; editSession: object }>();
  const isTypedTextCurrent = typed?.editSession === state.editSession;
  const mileage = isTypedTextCurrent ? typed.text : state.mileage;
  // An input with `inputRef` gets the focus when it is mounted.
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
        onChangeText={(text) => setTyped({ text, editSession: state.editSession })}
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
