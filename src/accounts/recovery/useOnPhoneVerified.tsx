import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getRefusal } from '@/core/api/requestFailure';
import { useAppDispatch } from '@/core/state/store';
import { useIsRunning } from '@/core/state/takeUnlessRunning';
import { LoadFailureLine } from '@/ui/layout/LoadFailure';
import { useLoadingOverlay } from '@/ui/overlays/screenLoading';
import { useSending } from '@/ui/overlays/useSending';

import {
  requestAuthenticateAction,
  setPhoneAuthAction,
  setPhoneErrorAction,
} from '../phone/authenticatePhoneSlice';
import { useScreenVerification } from '../phone/screenVerification';

/** Carries out what the number was verified for, and rejects when that has failed. */
export type VerifiedPhoneHandler = (phone: string) => Promise<unknown>;

const NOT_VERIFIED = 403;

/**
 * Takes the step once each time a number becomes verified; one that another form had verified does not count.
 * A code whose verdict got lost is settled by it too, since the server refuses the step to an unverified number.
 * Renders the failure, with a retry that needs no new code.
 */
export function useOnPhoneVerified(takeStep: VerifiedPhoneHandler, explain: (failure: unknown) => string) {
  const dispatch = useAppDispatch();
  const { phone, authenticated, isUnconfirmed } = useScreenVerification().phoneAuth;
  const isVerifying = useIsRunning(requestAuthenticateAction);
  const [problem, setProblem] = useState('');

  const { isSending, send } = useSending(async () => {
    setProblem('');
    try {
      await takeStep(phone);
    } catch (failure) {
      if (getRefusal(failure)?.status === NOT_VERIFIED) {
        dispatch(setPhoneAuthAction({ authenticated: false, isUnconfirmed: false }));
        dispatch(setPhoneErrorAction({ authNumber: '인증되지 않았습니다. 다시 인증해 주세요.' }));
      } else setProblem(explain(failure));
    }
  });
  useLoadingOverlay(isSending);

  const isReady = authenticated || (isUnconfirmed && !isVerifying);
  const wasReady = useRef(isReady);
  const begin = useEffectEvent(send);
  useEffect(() => {
    if (isReady && !wasReady.current) begin();
    wasReady.current = isReady;
  }, [isReady]);

  return (
    isReady &&
    !!problem && (
      <View style={styles.problem}>
        <LoadFailureLine text={problem} onRetry={send} />
      </View>
    )
  );
}

const styles = StyleSheet.create({ problem: { marginTop: 12 } });
