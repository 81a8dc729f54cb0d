import { NavigationContext } from '@react-navigation/native';
import axios from 'axios';
import { use } from 'react';

import { getRefusal, type Refusal } from '@/core/api/requestFailure';
import { UnknownOutcomeError } from '@/core/api/sending';
import { showFailure } from '@/ui/overlays/showFailure';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { useSending } from '@/ui/overlays/useSending';

import { GENERAL_ERROR, showGeneralError } from './showGeneralError';

let lastAttempt = 0;

/** Begins an attempt. What it returns tells later whether another one has followed. */
function beginAttempt(): () => boolean {
  lastAttempt += 1;
  const own = lastAttempt;
  return () => own === lastAttempt;
}

/** No login opens over a login: here a 401 is told like any other refusal. */
function tellRefusal(failure: unknown, explain?: (refusal: Refusal) => boolean): void {
  const refusal = getRefusal(failure);
  if (refusal && explain?.(refusal)) return;
  if (failure instanceof UnknownOutcomeError || (axios.isAxiosError(failure) && !refusal))
    showFailure(failure, GENERAL_ERROR);
  else showGeneralError();
}

/**
 * Every way of signing in goes through here. A late answer would put whoever is there by then into the account of
 * somebody else: so only the last attempt counts, and only while its screen is in front.
 *
 * `ask` gives what the server's answer leads to. `explain` says whether the screen has told a refusal itself.
 */
export function useSignIn() {
  const navigation = use(NavigationContext);
  const isInFront = () => navigation?.isFocused() ?? true;
  const { isSending, send } = useSending(
    async (ask: () => Promise<() => void>, explain?: (refusal: Refusal) => boolean) => {
      if (!isInFront()) return;
      const isLast = beginAttempt();
      const follow = await ask().catch((failure: unknown) => () => tellRefusal(failure, explain));
      if (isLast() && isInFront()) follow();
    },
  );
  useLoadingOverlay(isSending);
  return send;
}
