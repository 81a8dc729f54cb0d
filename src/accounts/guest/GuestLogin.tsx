/*
 * Draws the guest login as a controlled form: the phone number, the password and the error come
 * from the caller, and each edit goes back up through a callback. The keyboard leads from the
 * phone number to the password and then submits, under the same condition as the button. A refusal
 * blocks both ways until the caller clears `error`, which `useLoginFields` does on an edit of
 * either field.
 */
import { useRef } from 'react';
import type { TextInputInstance } from 'react-native';

import { Colors } from '@/core/theme';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { cleanPhone } from '@/ui/inputs/cleanText';
import { LabeledInput } from '@/ui/inputs/TextInputs';
import { Typography } from '@/ui/text/Typography';

import { MarginBlockWithInput, MarginBottomBlock } from '../form/MarginBlocks';
import { TextLink } from '../form/TextLinks';

type Props = {
  phone: string;
  password: string;
  /**
   * False means no error. A message appears at the password field, even if it concerns the phone
   * number.
   */
  error: string | false;
  onChangePhone: (phone: string) => void;
  onChangePassword: (password: string) => void;
  onPressGuestLogin: () => void;
  onPressFindPassword: () => void;
};

export function GuestLogin({
  phone,
  password,
  error,
  onChangePhone,
  onChangePassword,
  onPressGuestLogin,
  onPressFindPassword,
}: Props) {
  const phoneRef = useRef<TextInputInstance>(null);
  // Lets the phone field pass the focus on. Its `submitBehavior` keeps it from losing the focus
  // before that.
  const passwordRef = useRef<TextInputInstance>(null);
  // Checks only that something was typed: '010' and 'a' are enough while `error` is false. With a
  // message in `error`, the same input gives false.
  const canLogIn = phone !== '' && password !== '' && !error;

  return (
    <>
      <MarginBottomBlock>
        <Typography.H22 role="heading">비회원 상담 신청 확인</Typography.H22>
      </MarginBottomBlock>
      <MarginBlockWithInput>
        <LabeledInput
          inputRef={phoneRef}
          label={null}
          placeholder="휴대전화 번호를 입력해주세요."
          keyboardType="numeric"
          autoComplete="tel"
          clean={cleanPhone}
          returnKeyType="next"
          submitBehavior="submit"
          value={phone}
          onChangeText={onChangePhone}
          onSubmitEditing={() => passwordRef.current?.focus()}
        />
      </MarginBlockWithInput>
      <MarginBlockWithInput>
        <LabeledInput
          ref={passwordRef}
          label={null}
          placeholder="비밀번호를 입력해주세요."
          secureTextEntry
          autoComplete="current-password"
          returnKeyType="go"
          value={password}
          error={error}
          onChangeText={onChangePassword}
          onSubmitEditing={canLogIn ? onPressGuestLogin : undefined}
        />
      </MarginBlockWithInput>
      <MarginBlockWithInput />
      <MarginBottomBlock>
        <FullWidthButton text="견적함 보기" disabled={!canLogIn} onPress={onPressGuestLogin} />
      </MarginBottomBlock>
      <TextLink text="비밀번호 찾기" size="L12" color={Colors.base.grey600} onPress={onPressFindPassword} />
    </>
  );
}
