import { useState, type RefObject } from 'react';
import type { TextInputInstance } from 'react-native';

import { InputWithButton } from '@/ui/inputs/TextInputs';

import { FORBIDDEN_WORD_ERROR, isForbiddenWord } from '../validators';

type Props = {
  nickname: string;
  /** The member has it already: it needs no check, and would count as taken. */
  isOwn?: boolean;
  /** The nickname, as it stands, has passed the duplicate check. */
  hasPassed: boolean;
  isChecking?: boolean;
  error: string | false;
  onChange: (nickname: string) => void;
  /** Asks the server whether it is free. A forbidden word never gets that far. */
  onCheck: () => void;
  ref?: RefObject<TextInputInstance | null>;
};

export function NicknameField({
  nickname,
  isOwn = false,
  hasPassed,
  isChecking,
  error,
  onChange,
  onCheck,
  ref,
}: Props) {
  const [isForbidden, setIsForbidden] = useState(false);
  const canCheck = nickname !== '' && !hasPassed && !isOwn;

  function check(): void {
    const isRefused = isForbiddenWord(nickname);
    setIsForbidden(isRefused);
    if (!isRefused) onCheck();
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
      forbidden={isForbidden && !isOwn && FORBIDDEN_WORD_ERROR}
      error={!hasPassed && !isOwn && error}
      success={nickname !== '' && hasPassed && '사용 가능한 닉네임입니다.'}
      buttonText="중복 확인"
      buttonActive={canCheck}
      isBusy={isChecking}
      onChangeText={onChange}
      onPressButton={check}
      onSubmitEditing={canCheck ? check : undefined}
    />
  );
}
