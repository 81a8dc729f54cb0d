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

/**
 * How many milliseconds the suggestions stay visible after the e-mail field has lost the focus. The field loses it as
 * soon as the user touches a suggestion, but the suggestion must stay until the tap is complete.
 */
const HIDE_DELAY = 700;

/** Shows the suggestions for the e-mail address while the user types, and hides them soon after the field was left. */
function useSuggestionVisibility() {
  const [state, setState] = useState<'hidden' | 'shown' | 'hidingSoon'>('hidden');
  useEffect(() => {
    if (state !== 'hidingSoon') return;
    const hideTimer = setTimeout(() => setState('hidden'), HIDE_DELAY);
    return () => clearTimeout(hideTimer);
  }, [state]);
  return {
    isShown: state !== 'hidden',
    show: () => setState('shown'),
    hideSoon: () => setState((current) => (current === 'hidden' ? 'hidden' : 'hidingSoon')),
  };
}

/** The fields for a new e-mail account: the address, and the password, which the user types twice. */
export function CredentialFields() {
  const { email, isNotDuplicateEmail, password, passwordCheck } = useSignUpForm();
  const error = useSignUpError();
  // A remote variable decides if the e-mail field is focused when the page opens.
  const startsUnfocused = useAppSelector((state) => state.orvik.variable.myPage?.signIn?.sequence);
  const emailRef = useRef<TextInputInstance>(null);
  const passwordRef = useRef<TextInputInstance>(null);
  const passwordCheckRef = useRef<TextInputInstance>(null);
  const suggestions = useSuggestionVisibility();
  const logClick = useLogClick();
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
          // A field with an `inputRef` is focused when it appears.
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
            logClick('signup_page1_email_click', '회원가입 이메일 중복 확인 클릭');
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
  // The suggestions cover the password fields. They must be in the same view as these fields, because Android doesn't
  // scroll a list that is larger than its parent.
  suggestions: { position: 'absolute', top: 70, left: 0, right: 0 },
});
