import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View, type TextInputInstance } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { useIsRunning } from '@/core/state/takeUnlessRunning';
import { Colors } from '@/core/theme';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { cleanPassword } from '@/ui/inputs/cleanText';
import { LabeledInput } from '@/ui/inputs/TextInputs';
import { DiscardGuard } from '@/ui/modals/DiscardGuard';
import { Typography } from '@/ui/text/Typography';

import { useOnBlurPassword, useOnChangeModifyUser, useOnPressModifyPassword } from '../accountEditHooks';
import { MarginBottomBlock } from '../form/MarginBlocks';
import { handleModifyPasswordRequestAction, setModifyErrorAction, setModifyUserAction } from '../userSlice';
import { PASSWORD_FORM_ERROR, PASSWORD_MISMATCH_ERROR, regExpPassword } from '../validators';

const PASSWORD_FIELD = {
  secureTextEntry: true,
  // For a text that is too long, this returns undefined, and the field ignores the input. Don't cut the text off
  // instead: the password is hidden, so the user would not notice that.
  clean: (text: string) => (text.trim().length > 32 ? undefined : cleanPassword(text)),
} as const;

const NEW_PASSWORD_FIELD = {
  ...PASSWORD_FIELD,
  placeholder: '8자리 이상의 영어, 숫자, 특수문자 조합을 입력해주세요.',
  fontSize: 'small',
  autoComplete: 'new-password',
} as const;

const NOTES = [
  '* 주기적인 비밀번호 변경은 개인정보를 지킬 수 있는 방법입니다.',
  '* 다른 사람이 쉽게 알 수 없는 비밀번호를 사용하시길 바랍니다.',
  '* 카브린는 개인정보보호를 위해 하나의 비밀번호를 6개월 이상 사용 중인 고객님께 비밀번호 변경을 안내드립니다.',
];

/** The form on which members change their password. They also have to type the current one. */
export function ResetPasswordForm() {
  const dispatch = useAppDispatch();
  const isLoggedIn = useIsLoggedIn();
  const password = useAppSelector((state) => state.user.user.password);
  const passwordError = useAppSelector((state) => state.user.error.password);
  const isSending = useIsRunning(handleModifyPasswordRequestAction);
  const [newPassword, setNewPassword] = useState('');
  const [confirmation, setConfirmation] = useState('');
  const [isMalformed, setIsMalformed] = useState(false);
  const [isMismatch, setIsMismatch] = useState(false);
  const passwordRef = useRef<TextInputInstance>(null);
  const newPasswordRef = useRef<TextInputInstance>(null);
  const confirmationRef = useRef<TextInputInstance>(null);
  const changeFields = useOnChangeModifyUser();
  const verifyPassword = useOnBlurPassword();
  const modifyPassword = useOnPressModifyPassword(newPassword);

  useEffect(() => {
    sendLogEvent({ braze: 'view_reset_password' });
    return () => {
      // Clear only the password. The form for the profile may be open below this screen, and uses the other fields.
      dispatch(setModifyUserAction({ password: '' }));
      dispatch(setModifyErrorAction({ password: false }));
    };
  }, [dispatch]);

  const isConfirmed = newPassword === confirmation;
  const isFilled = password !== '' && newPassword !== '';
  const hasErrors = passwordError || isMalformed || isMismatch;
  const canSubmit = isFilled && isConfirmed && !hasErrors;

  function changeNewPassword(text: string): void {
    setNewPassword(text);
    // An error disables the submit button. So remove it as soon as the user has corrected the text.
    if (regExpPassword.test(text)) setIsMalformed(false);
    if (text === confirmation) setIsMismatch(false);
  }

  function changeConfirmation(text: string): void {
    setConfirmation(text);
    if (text === newPassword) setIsMismatch(false);
  }

  return (
    <>
      {/* This guard only shows a loading overlay while the new password is sent. It never asks before the user leaves. */}
      <DiscardGuard isSending={isSending} hasUnsavedInput={() => false} />
      <MarginBottomBlock>
        <LabeledInput
          {...PASSWORD_FIELD}
          inputRef={passwordRef}
          label="기존 비밀번호"
          placeholder="기존 비밀번호를 입력해주세요."
          autoComplete="current-password"
          returnKeyType="next"
          submitBehavior="submit"
          value={password}
          error={passwordError}
          onChangeText={(text) => changeFields({ password: text })}
          // A successful change signs the member out. This field may lose the focus after that, when the server can't
          // verify the password any more.
          onBlur={isLoggedIn ? verifyPassword : undefined}
          onSubmitEditing={() => newPasswordRef.current?.focus()}
        />
      </MarginBottomBlock>
      <MarginBottomBlock>
        <LabeledInput
          {...NEW_PASSWORD_FIELD}
          ref={newPasswordRef}
          label="새 비밀번호"
          returnKeyType="next"
          submitBehavior="submit"
          value={newPassword}
          error={isMalformed && PASSWORD_FORM_ERROR}
          onChangeText={changeNewPassword}
          onBlur={() => setIsMalformed(!regExpPassword.test(newPassword))}
          onSubmitEditing={() => confirmationRef.current?.focus()}
        />
      </MarginBottomBlock>
      <MarginBottomBlock>
        <LabeledInput
          {...NEW_PASSWORD_FIELD}
          ref={confirmationRef}
          label="새 비밀번호 확인"
          returnKeyType="done"
          value={confirmation}
          error={isMismatch && PASSWORD_MISMATCH_ERROR}
          onChangeText={changeConfirmation}
          onBlur={() => setIsMismatch(!isConfirmed)}
          onSubmitEditing={canSubmit ? modifyPassword : undefined}
        />
      </MarginBottomBlock>
      <View style={styles.notes}>
        {NOTES.map((note) => (
          <Typography.P11 key={note} color={Colors.base.grey600}>
            {note}
          </Typography.P11>
        ))}
      </View>
      <FullWidthButton text="비밀번호 재설정 하기" disabled={!canSubmit} onPress={modifyPassword} />
    </>
  );
}

const styles = StyleSheet.create({
  // The notes fill the free height, so that the button below them is at the bottom of the screen.
  notes: { flexGrow: 1, marginTop: 6, marginBottom: 24, rowGap: 4 },
});
