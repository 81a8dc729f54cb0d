import { NavigationContext } from '@react-navigation/native';
import axios from 'axios';
import { use } from 'react';

import { getRefusal, type Refusal } from '@/core/api/requestFailure';
import { UnknownOutcomeError } from '@/core/api/sending';
import { showFailure } from '@/ui/overlays/showFailure';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { useSending } from '@/ui/overlays/useSending';

import { GENERAL_ERROR, showGeneralError } from './showGeneralError';

/** The number of the latest sign-in attempt on any screen. */
let latestAttempt = 0;

/** Shows a refusal in the calling screen. Returns false if that screen has no message for it. */
type ShowRefusal = (refusal: Refusal) => boolean;

function showSignInFailure(failure: unknown, showRefusal?: ShowRefusal): void {
  const refusal = getRefusal(failure);
  if (refusal && showRefusal?.(refusal)) return;
  const hasNoAnswer = failure instanceof UnknownOutcomeError || (axios.isAxiosError(failure) && !refusal);
  if (hasNoAnswer) {
    showFailure(failure, GENERAL_ERROR);
  } else {
    // Not by `showFailure`, which shows nothing after a 401: on other screens, the login opens then.
    showGeneralError();
  }
}

/**
 * Returns a function that runs one sign-in. All kinds of login use it. The function expects `requestSignIn`, which
 * sends the request and resolves with a function that completes the login.
 *
 * An answer may come late, when the user has left the screen or has tried another account. It must not sign the user in
 * then. So the login is completed only if no other attempt has followed and the screen is still focused.
 */
export function useSignIn() {
  const navigation = use(NavigationContext);
  const isFocused = () => navigation?.isFocused() ?? true;
  const { isSending, send } = useSending(
    async (requestSignIn: () => Promise<() => void>, showRefusal?: ShowRefusal) => {
      if (!isFocused()) return;
      latestAttempt += 1;
      const attempt = latestAttempt;
      const complete = await requestSignIn().catch(
        (failure: unknown) => () => showSignInFailure(failure, showRefusal),
      );
      const isLatest = attempt === latestAttempt;
      if (isLatest && isFocused()) complete();
    },
  );
  useLoadingOverlay(isSending);
  return send;
}
