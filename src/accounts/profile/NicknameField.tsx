import { useState, type RefObject } from 'react';
import type { TextInputInstance } from 'react-native';

import { InputWithButton } from '@/ui/inputs/TextInputs';

import { FORBIDDEN_WORD_ERROR, isForbiddenWord } from '../validators';

type Props = {
  nickname: string;
  /** True if the member has not changed the nickname. Then it needs no duplicate check. */
  isCurrentNickname?: boolean;
  /** True if the duplicate check has found that nobody else has this nickname. */
  isAvailable: boolean;
  isChecking?: boolean;
  error: string | false;
  onChange: (nickname: string) => void;
  /** Starts the duplicate check. Not called for a forbidden word. */
  onCheckDuplicate: () => void;
  ref?: RefObject<TextInputInstance | null>;
};

/** A text field for a nickname, with a button that checks if the nickname is allowed and available. */
export function NicknameField({
  nickname,
  isCurrentNickname = false,
  isAvailable,
  isChecking,
  error,
  onChange,
  onCheckDuplicate,
  ref,
}: Props) {
  const [isForbidden, setIsForbidden] = useState(false);
  const canCheck = nickname !== '' && !isAvailable && !isCurrentNickname;

  function checkNickname(): void {
    const isForbiddenNow = isForbiddenWord(nickname);
    setIsForbidden(isForbiddenNow);
    if (!isForbiddenNow) onCheckDuplicate();
  }

  return (
    <InputWithButton
      ref={ref}
      label="닉네임"
      placeholder="8자 이하로 입력해주세요."
      autoComplete="off"
      returnKeyType="done"
      maxLength={8}
      value={nickname}
      forbidden={isForbidden && !isCurrentNickname && FORBIDDEN_WORD_ERROR}
      error={!isAvailable && !isCurrentNickname && error}
      success={nickname !== '' && isAvailable && '사용 가능한 닉네임입니다.'}
      buttonText="중복 확인"
      buttonActive={canCheck}
      isBusy={isChecking}
      onChangeText={onChange}
      onPressButton={checkNickname}
      onSubmitEditing={canCheck ? checkNickname : undefined}
    />
  );
}
