import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getRefusal } from '@/core/api/requestFailure';
import { useAppDispatch } from '@/core/state/store';
import { useIsRunning } from '@/core/state/takeUnlessRunning';
import { LoadFailureLine } from '@/ui/layout/LoadFailure';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { useSending } from '@/ui/overlays/useSending';

import {
  requestAuthenticateAction,
  setPhoneAuthAction,
  setPhoneErrorAction,
} from '../phone/authenticatePhoneSlice';
import { usePhoneVerification } from '../phone/phoneVerification';

/** Uses the verified phone number, for example to request a new password. Rejects if that fails. */
export type VerifiedPhoneHandler = (phone: string) => Promise<unknown>;

/** The server's status if the phone number is not verified. */
const NOT_VERIFIED = 403;

/**
 * Calls `handleVerifiedPhone` when the user has verified a phone number on this screen. If that fails, returns an error
 * message with a retry button, and otherwise null. `describeFailure` returns the text of the message.
 */
export function useOnPhoneVerified(
  handleVerifiedPhone: VerifiedPhoneHandler,
  describeFailure: (failure: unknown) => string,
) {
  const dispatch = useAppDispatch();
  const { phone, authenticated, isUnconfirmed } = usePhoneVerification().phoneAuth;
  const isVerifying = useIsRunning(requestAuthenticateAction);
  const [failureMessage, setFailureMessage] = useState('');

  const { isSending, send } = useSending(async () => {
    setFailureMessage('');
    try {
      await handleVerifiedPhone(phone);
    } catch (failure) {
      const isNotVerified = getRefusal(failure)?.status === NOT_VERIFIED;
      if (isNotVerified) {
        dispatch(setPhoneAuthAction({ authenticated: false, isUnconfirmed: false }));
        dispatch(setPhoneErrorAction({ authNumber: '인증되지 않았습니다. 다시 인증해 주세요.' }));
      } else {
        setFailureMessage(describeFailure(failure));
      }
    }
  });
  useLoadingOverlay(isSending);

  // If the server's answer was lost, the number may be verified or not. Continue in both cases: if the number is not
  // verified, the server refuses the request of `handleVerifiedPhone`.
  const isMaybeVerified = isUnconfirmed && !isVerifying;
  const canContinue = authenticated || isMaybeVerified;
  // Don't call `handleVerifiedPhone` for a number that was already verified when this screen opened.
  const couldContinueBefore = useRef(canContinue);
  const startRequest = useEffectEvent(send);
  useEffect(() => {
    if (canContinue && !couldContinueBefore.current) startRequest();
    couldContinueBefore.current = canContinue;
  }, [canContinue]);

  if (!canContinue || !failureMessage) return null;
  return (
    <View style={styles.failure}>
      <LoadFailureLine text={failureMessage} onRetry={send} />
    </View>
  );
}

const styles = StyleSheet.create({ failure: { marginTop: 12 } });
