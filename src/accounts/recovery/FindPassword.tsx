/*
 * Renders the form for a forgotten password, for members or for guests, depending on the name of
 * the route. A member first enters an e-mail address, which the parent checks on blur, and
 * `isPhoneCheckEditable` then opens the phone fields. `useOnPhoneVerified` receives the handler
 * for the verified number, and the message it returns for a failure appears below the fields. The
 * address, the error and the requests belong to the parent.
 */
import { useRoute } from '@react-navigation/native';
import { useRef } from 'react';
import type { TextInputInstance } from 'react-native';

import { AUTH_PHONE_MODE } from '@/core/config/constants';
import { GUEST_FIND_PASSWORD } from '@/core/navigation/routeNames';
import { LabeledInput } from '@/ui/inputs/TextInputs';
import { Typography } from '@/ui/text/Typography';

import { useOnPhoneVerified, type VerifiedPhoneHandler } from './useOnPhoneVerified';
import { MarginBottomBlock } from '../form/MarginBlocks';
import { AuthenticatePhone } from '../phone/AuthenticatePhone';

type Props = {
  email: string;
  /**
   * Shown only at the e-mail field, so guests don't see it.
   */
  error: string | false;
  /** True if the server knows the address. Only then can the member verify the phone number. */
  isPhoneCheckEditable: boolean;
  onChangeEmail: (email: string) => void;
  /**
   * This is an event handler and not a hook. The component renames it when it takes the props
   * apart, so that it isn't treated as one.
   */
  useOnBlurEmail: () => void;
  onPressUserFindPassword: VerifiedPhoneHandler;
  onPressGuestFindPassword: VerifiedPhoneHandler;
  /** Returns the message for a failed request of a new password. */
  describeFailure: (failure: unknown) => string;
};

export function FindPassword({
  email,
  error,
  isPhoneCheckEditable,
  onChangeEmail,
  useOnBlurEmail: onBlurEmail,
  onPressUserFindPassword,
  onPressGuestFindPassword,
  describeFailure,
}: Props) {
  const isGuest = useRoute().name === GUEST_FIND_PASSWORD;
  const emailRef = useRef<TextInputInstance>(null);

  // Both routes call the hook and only its argument differs, because the order of hooks must not
  // change between renders.
  const failureMessage = useOnPhoneVerified(
    isGuest ? onPressGuestFindPassword : onPressUserFindPassword,
    describeFailure,
  );

  // Guests have no address to check, so their phone fields are enabled from the start.
  return (
    <>
      {!isGuest && (
        <>
          <MarginBottomBlock>
            <Typography.H22 role="heading">비밀번호 찾기</Typography.H22>
          </MarginBottomBlock>
          <MarginBottomBlock>
            <LabeledInput
              inputRef={emailRef}
              label="이메일"
              placeholder="이메일을 입력해주세요."
              keyboardType="email-address"
              autoComplete="email"
              returnKeyType="done"
              value={email}
              error={error}
              onChangeText={onChangeEmail}
              onBlur={onBlurEmail}
            />
          </MarginBottomBlock>
        </>
      )}
      <AuthenticatePhone
        mode={isGuest ? AUTH_PHONE_MODE.GUEST_FIND_PASSWORD : AUTH_PHONE_MODE.USER_FIND_PASSWORD}
        email={email}
        isGuestFindPassword={isGuest}
        isPhoneCheckEditable={isGuest || isPhoneCheckEditable}
      />
      {failureMessage}
    </>
  );
}
