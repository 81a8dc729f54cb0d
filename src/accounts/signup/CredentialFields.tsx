import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View, type TextInputInstance } from 'react-native';

import { useAppSelector } from '@/core/state/store';
import { useIsRunning } from '@/core/state/takeUnlessRunning';
import { InputWithButton, LabeledInput } from '@/ui/inputs/TextInputs';

import { EmailDomainSuggestion } from './EmailDomainSuggestion';
import { useLogClick } from './signUpEvents';
import {
  useOnBlurEmailForm,
  useOnBlurPasswordForm,
  useOnChangeSignUpForm,
  useOnPressDuplicateEmail,
  useSignUpError,
  useSignUpForm,
} from './signUpFormHooks';
import { requestCheckDuplicateEmailAction } from './signupSlice';
import { MarginBottomBlock } from '../form/MarginBlocks';

/** The suggestions outlast the field's focus by this long, so that a tap on one of them lands first. */
const SUGGESTIONS_LINGER = 700;

function useSuggestionsShown() {
  const [stage, setStage] = useState<'hidden' | 'shown' | 'lingering'>('hidden');
  useEffect(() => {
    if (stage !== 'lingering') return;
    const hide = setTimeout(() => setStage('hidden'), SUGGESTIONS_LINGER);
    return () => clearTimeout(hide);
  }, [stage]);
  return {
    isShown: stage !== 'hidden',
    show: () => setStage('shown'),
    hideSoon: () => setStage((now) => (now === 'hidden' ? now : 'lingering')),
  };
}

/** What an e-mail account signs in with: the address, checked to be free, and a password typed twice. */
export function CredentialFields() {
  const { email, isNotDuplicateEmail, password, passwordCheck } = useSignUpForm();
  const error = useSignUpError();
  const startsUnfocused = useAppSelector((state) => state.orvik.variable.myPage?.signIn?.sequence);
  const emailRef = useRef<TextInputInstance>(null);
  const passwordRef = useRef<TextInputInstance>(null);
  const passwordCheckRef = useRef<TextInputInstance>(null);
  const suggestions = useSuggestionsShown();
  const reportClick = useLogClick();
  const change = useOnChangeSignUpForm();
  const checkEmailForm = useOnBlurEmailForm();
  const checkPasswords = useOnBlurPasswordForm();
  const checkDuplicate = useOnPressDuplicateEmail();
  const isChecking = useIsRunning(requestCheckDuplicateEmailAction);

  return (
    <View style={styles.inFront}>
      <MarginBottomBlock>
        <InputWithButton
          ref={emailRef}
          inputRef={startsUnfocused ? undefined : emailRef}
          label="이메일"
          placeholder="example@kavrin.com"
          keyboardType="email-address"
          autoComplete="email"
          returnKeyType="next"
          submitBehavior="submit"
          value={email}
          error={error.email}
          success={email !== '' && isNotDuplicateEmail && '사용 가능한 이메일입니다.'}
          buttonText="중복 확인"
          isBusy={isChecking}
          buttonActive={email !== '' && !error.email && !isNotDuplicateEmail}
          onChangeText={(text) => {
            change({ email: text });
            suggestions.show();
          }}
          onBlur={() => {
            checkEmailForm();
            suggestions.hideSoon();
          }}
          onPressButton={() => {
            reportClick('signup_page1_email_click', '회원가입 이메일 중복 확인 클릭');
            checkDuplicate();
          }}
          onSubmitEditing={() => passwordRef.current?.focus()}
        />
      </MarginBottomBlock>
      <MarginBottomBlock>
        <LabeledInput
          ref={passwordRef}
          label="비밀번호"
          placeholder="8자리 이상의 영어, 숫자, 특수문자 조합을 입력해주세요."
          fontSize="small"
          secureTextEntry
          autoComplete="new-password"
          returnKeyType="next"
          submitBehavior="submit"
          value={password}
          error={error.password}
          onChangeText={(text) => change({ password: text })}
          onBlur={checkPasswords}
          onSubmitEditing={() => passwordCheckRef.current?.focus()}
        />
      </MarginBottomBlock>
      <MarginBottomBlock>
        <LabeledInput
          ref={passwordCheckRef}
          label="비밀번호 확인"
          placeholder="입력하신 비밀번호를 한 번 더 입력해주세요."
          fontSize="small"
          secureTextEntry
          autoComplete="new-password"
          returnKeyType="done"
          value={passwordCheck}
          error={error.passwordCheck}
          onChangeText={(text) => change({ passwordCheck: text })}
          onBlur={checkPasswords}
        />
      </MarginBottomBlock>
      {suggestions.isShown && (
        <View style={styles.suggestions}>
          <EmailDomainSuggestion
            typedText={email}
            onSelectEmail={(completed) => {
              change({ email: completed });
              checkDuplicate(completed);
            }}
          />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  inFront: { zIndex: 1 },
  // Just below the e-mail box, and inside this block: Android scrolls nothing that leaves its parent.
  suggestions: { position: 'absolute', top: 70, left: 0, right: 0 },
});
