/*
 * Shows text inputs and check boxes in their normal, error, success, busy and disabled states. Two
 * of the inputs keep what is typed in state, and the others have a fixed value or none.
 */
import { useRef, useState } from 'react';
import { View, type TextInputInstance } from 'react-native';

import { CheckBox } from '@/ui/inputs/CheckBox';
import { InputWithButton, LabeledInput } from '@/ui/inputs/TextInputs';

import type { Exhibit } from './exhibit';

/**
 * The long error and the long placeholder show how the inputs deal with text that may not fit on
 * one line.
 */
function Inputs() {
  // An input with a `value` shows only that value. The state lets typing change the nickname and
  // the name.
  const [nickname, setNickname] = useState('카브린');
  const [name, setName] = useState('홍길동');
  return (
    <View style={{ padding: 20, gap: 12 }}>
      <InputWithButton
        label="닉네임"
        guideLabel="8자 이하"
        value={nickname}
        onChangeText={setNickname}
        buttonText="중복 확인"
        success="사용할 수 있는 닉네임입니다."
      />
      <InputWithButton
        label="휴대전화 번호"
        placeholder="휴대전화 번호를 입력해주세요."
        buttonText="인증하기"
        buttonActive={false}
        error="이미 가입한 휴대전화 번호입니다. 다른 번호를 쓰거나 로그인 화면에서 비밀번호를 찾아 주세요."
      />
      <InputWithButton label="인증번호" value="0123" buttonText="인증하기" isBusy />
      <LabeledInput label="이름" placeholder="본명을 입력해주세요." value={name} onChangeText={setName} />
      <LabeledInput label="이메일" value="hong@example.com" editable={false} />
      <LabeledInput
        label="비밀번호"
        placeholder="8자리 이상의 영어, 숫자, 특수문자 조합을 입력해주세요."
        fontSize="small"
        secureTextEntry
        error="비밀번호가 일치하지 않습니다."
      />
      <LabeledInput label="소개" placeholder="카페를 소개해 주세요." height={100} multiline />
      <CheckBox text="판매 중만 보기" isChecked />
      <CheckBox text="판매 중만 보기" />
    </View>
  );
}

/**
 * Passes a ref to the inner text input and no label. The ref object stays the same between
 * renders.
 */
function FocusedInput() {
  const box = useRef<TextInputInstance>(null);
  return <LabeledInput label={null} placeholder="이메일을 입력해주세요." inputRef={box} />;
}

/**
 * These names contain a space, which the address has to encode: "/?show=form+inputs" finds the
 * first one.
 */
export const forms: Exhibit[] = [
  { name: 'form inputs', render: () => <Inputs /> },
  { name: 'focused input', render: () => <FocusedInput /> },
];
