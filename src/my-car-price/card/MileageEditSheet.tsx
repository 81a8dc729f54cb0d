import { use, useRef, useState } from 'react';
import { StyleSheet, type TextInputInstance } from 'react-native';

import { addComma } from '@/core/format';
import { sendEvents } from '@/ui/buttons/EventButton';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { LabeledInput } from '@/ui/inputs/TextInputs';
import { findInserted, toDigits, type Reading } from '@/ui/inputs/useReading';
import { KeyboardAvoider } from '@/ui/keyboard/KeyboardAvoider';
import { VoidSpace } from '@/ui/layout/Placeholders';
import { Typography } from '@/ui/text/Typography';

import { click_events } from '../eventDescriptors';
import { MyCarPriceContext } from '../MyCarPriceContext';
import { FormSheet } from '../sheet/FormSheet';
import type { MyCarPriceRecord } from '../types';

type Props = { isShow: boolean; onClose: () => void };

const LONGEST_MILEAGE = '9999999'.length;

const withCommas = (digits: string) => digits && addComma(digits);

/**
 * Such as "61,000", "3.2만" or "1만 5천". A blank also parts a year from its mileage, so it groups digits only from the
 * first one on.
 */
const AMOUNT = String.raw`(?=\d)(?:(\d{1,2}(?:\.\d+)?)\s*만\s*)?(?:(\d{1,3}(?:\.\d+)?)\s*천\s*)?(?:(\d)\s*백\s*)?(\d{1,3}(?: \d{3})+|\d{1,3}(?:[,.]\d{3})+|\d*)(?:\.\d+)?`;
const WITH_UNIT = new RegExp(String.raw`(?:^|[^\w.,만천백])${AMOUNT}\s*(?:km|킬로|키로)`, 'i');
/** Without a unit it has to be the only number, and none such as "3만오천", "2021년" or "300만원". */
const ALONE = new RegExp(String.raw`^\D*${AMOUNT}(?!\s*[일이삼사오육칠팔구]?[십백천만년원])\D*$`);

function findDistance(text: string): string {
  const plain = text.normalize('NFKC');
  const amount = WITH_UNIT.exec(plain) ?? ALONE.exec(plain);
  if (!amount) return '';
  const [tenThousands = 0, thousands = 0, hundreds = 0, rest = ''] = amount.slice(1);
  const distance = +tenThousands * 10_000 + +thousands * 1000 + +hundreds * 100 + +toDigits(rest);
  const digits = String(Math.round(distance));
  return digits.length <= LONGEST_MILEAGE ? digits : '';
}

/** What is pasted may hold the car's year as well, and takes the place of the mileage beside it. */
function readMileage(text: string, before: string): string {
  const inserted = findInserted(text, before);
  const pasted = findDistance(inserted);
  // Keys may come faster than their commas.
  const isTyped = !inserted && /^[\d,]+$/.test(text);
  const whole = findDistance(isTyped ? toDigits(text) : text);
  // One with a comma stands there whole. The digits of any other may be the beginning of what took its place.
  const isBehind = (before.includes(',') && text.startsWith(before)) || inserted.startsWith(before);
  const distance = isBehind ? pasted || whole : whole || pasted;
  return distance ? withCommas(distance) : before;
}

const MILEAGE: Reading = {
  maxLength: '9,999,999'.length,
  keep: (text) => withCommas(toDigits(text)),
  read: readMileage,
};

/** The price may load by itself while somebody types: what was typed lasts as long as `opening` is the same. */
const mileageOf = (car: MyCarPriceRecord, opening: object = {}) => ({
  car,
  opening,
  mileage: Number.isFinite(car.driveDistance) ? String(car.driveDistance) : '',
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
        reading={MILEAGE}
        value={withCommas(mileage)}
        onChangeText={(text) => setTyped({ text: toDigits(text), opening: held.opening })}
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
