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

/** The price may load by itself while somebody types: what was typed lasts as long as `opening` is the same. */
const mileageOf = (car: MyCarPriceRecord, opening: object = {}) => ({
  car,
  opening,
  mileage: Number.isFinite(car.driveDistance) ? addComma(car.driveDistance) : '',
});
type Held = ReturnType<typeof mileageOf>;

/** Looks the price up again with another mileage. */
export function MileageEditSheet({ isShow, onClose }: Props) {
  const { currentCar, fetchData } = use(MyCarPriceContext);
  const [held, setHeld] = useState(() => mileageOf(currentCar));
  if (held.car !== currentCar) setHeld(mileageOf(currentCar, held.opening));

  function submit(mileage: string): void {
    sendEvents([click_events['mycarPriceResultDistanceClick주행거리 수정 버튼']]);
    setHeld({ ...held, mileage, opening: {} });
    if (mileage) fetchData({ distance: mileage });
    onClose();
  }

  function cancel(): void {
    setHeld(mileageOf(currentCar));
    onClose();
  }

  return (
    <FormSheet title="주행거리 수정" isShow={isShow} onClose={cancel}>
      <MileageForm held={held} onSubmit={submit} />
    </FormSheet>
  );
}

function MileageForm({ held, onSubmit }: { held: Held; onSubmit: (mileage: string) => void }) {
  const [typed, setTyped] = useState<{ text: string; opening: object }>();
  const input = useRef<TextInputInstance>(null); // With it the field takes the focus as the sheet opens.
  const mileage = typed?.opening === held.opening ? typed.text : held.mileage;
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
        onChangeText={(text) => setTyped({ text, opening: held.opening })}
      />
      <VoidSpace height={30} />
      <FullWidthButton text="수정하기" onPress={() => onSubmit(mileage)} />
    </KeyboardAvoider>
  );
}

const styles = StyleSheet.create({
  // So narrow that the sentence breaks in its middle.
  heading: { maxWidth: 250, marginTop: 12, marginBottom: 40, lineHeight: 28 },
});
