import { NavigationContext } from '@react-navigation/native';
import axios from 'axios';
import { use } from 'react';

import { getRefusal, type Refusal } from '@/core/api/requestFailure';
import { UnknownOutcomeError } from '@/core/api/sending';
import { showFailure } from '@/ui/overlays/showFailure';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { useSending } from '@/ui/overlays/useSending';

import { GENERAL_ERROR, showGeneralError } from './showGeneralError';

/** How often the user has tried to sign in, on all screens. */
let attemptCount = 0;

/**
 * Counts an attempt to sign in. The returned function returns true until the next attempt begins.
 *
 * Don't move this code into `useSignIn`. The React Compiler would replace `attemptNumber` with `attemptCount` there, and
 * the comparison would always be true.
 */
function startAttempt(): () => boolean {
  attemptCount += 1;
  const attemptNumber = attemptCount;
  return () => attemptNumber === attemptCount;
}

/** Shows in the login form why the server has refused the login. Returns false if there is no message for the user. */
type ShowRefusal = (refusal: Refusal) => boolean;

/** Shows why a sign-in has failed: in the form if `showRefusal` can do that, and otherwise in a toast. */
function showSignInFailure(failure: unknown, showRefusal?: ShowRefusal): void {
  const refusal = getRefusal(failure);
  const isShownInForm = refusal && showRefusal?.(refusal);
  if (isShownInForm) return;
  const hasNoAnswer = failure instanceof UnknownOutcomeError || (axios.isAxiosError(failure) && !refusal);
  if (hasNoAnswer) {
    showFailure(failure, GENERAL_ERROR);
  } else {
    // Don't use `showFailure` here. After a 401, it shows nothing, because the login usually opens then.
    showGeneralError();
  }
}

/**
 * Returns a function that runs one sign-in. Its parameter `requestSignIn` sends the request, and resolves with another
 * function, which completes the login:
 *
 *     signIn(async () => {
 *       const reply = await requestLogin(…);
 *       return () => storeSession(reply);
 *     });
 */
export function useSignIn() {
  const navigation = use(NavigationContext);
  const isFocused = () => navigation?.isFocused() ?? true;
  const { isSending, send } = useSending(
    async (requestSignIn: () => Promise<() => void>, showRefusal?: ShowRefusal) => {
      if (!isFocused()) return;
      const isLatestAttempt = startAttempt();
      // If the request fails, `complete` only shows the reason.
      const complete = await requestSignIn().catch(
        (failure: unknown) => () => showSignInFailure(failure, showRefusal),
      );
      // The user may have left the screen or tried another account before the answer came. Then ignore the answer.
      if (isLatestAttempt() && isFocused()) complete();
    },
  );
  useLoadingOverlay(isSending);
  return send;
}
