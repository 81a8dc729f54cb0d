import { NavigationContext } from '@react-navigation/native';
import axios from 'axios';
import { use } from 'react';

import { getRefusal, type Refusal } from '@/core/api/requestFailure';
import { UnknownOutcomeError } from '@/core/api/sending';
import { showFailure } from '@/ui/overlays/showFailure';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { useSending } from '@/ui/overlays/useSending';

import { GENERAL_ERROR, showGeneralError } from './showGeneralError';

/** Counts the sign-in attempts on all screens. */
let attemptCount = 0;

/** Shows a refusal in the calling screen. Returns false if that screen has no message for it. */
type ShowRefusal = (refusal: Refusal) => boolean;

/** Shows why a sign-in has failed: below the form if `showRefusal` can do that, and otherwise in a toast. */
function showSignInFailure(failure: unknown, showRefusal?: ShowRefusal): void {
  const refusal = getRefusal(failure);
  if (refusal && showRefusal?.(refusal)) return;
  const hasNoAnswer = failure instanceof UnknownOutcomeError || (axios.isAxiosError(failure) && !refusal);
  if (hasNoAnswer) {
    showFailure(failure, GENERAL_ERROR);
  } else {
    // Don't use `showFailure` here. It shows nothing after a 401, because on other screens the login opens then.
    showGeneralError();
  }
}

/**
 * Returns a function that runs one sign-in. All kinds of login use it. Its parameter `requestSignIn` sends the request,
 * and resolves with a function that completes the login.
 *
 * The login is completed only if the screen is still focused and no other attempt has followed. Otherwise a late answer
 * could sign the user in after they have left the screen or have tried another account.
 */
export function useSignIn() {
  const navigation = use(NavigationContext);
  const isFocused = () => navigation?.isFocused() ?? true;
  const { isSending, send } = useSending(
    async (requestSignIn: () => Promise<() => void>, showRefusal?: ShowRefusal) => {
      if (!isFocused()) return;
      attemptCount += 1;
      const attemptNumber = attemptCount;
      // After a failure, the function to call only shows the reason.
      const complete = await requestSignIn().catch(
        (failure: unknown) => () => showSignInFailure(failure, showRefusal),
      );
      const isLatest = attemptNumber === attemptCount;
      if (isLatest && isFocused()) complete();
    },
  );
  useLoadingOverlay(isSending);
  return send;
}
