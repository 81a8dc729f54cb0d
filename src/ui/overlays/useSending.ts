import { useRef, useState } from 'react';

import { PossibleDuplicateError } from '@/core/api/sending';

import { askToSendAgain, type ResendDialogOptions } from './askToSendAgain';
import { showFailure } from './showFailure';

/**
 * For a button that sends a request. `send` starts the request, and does nothing while an earlier one is running. If
 * the request fails, a toast shows why. `isSending` is true until the request has ended, for example to disable the
 * button.
 */
export function useSending<Input extends unknown[], Found = unknown>(
  request: (...input: Input) => Promise<unknown>,
  /** What the toast says if the server refuses the request. Other failures have their own texts. */
  refusalText: Parameters<typeof showFailure>[1] = '오류가 발생했습니다.',
  /** For a request that must not be carried out twice: a dialog asks first if an earlier one may have been received. */
  resendDialog?: ResendDialogOptions<Found>,
  /** If the user has left the screen by now, returns the name of what was sent. The toast begins with it. */
  getLabelAfterLeaving?: () => string | false,
) {
  const [isSending, setIsSending] = useState(false);
  // A ref, because a second tap may come before the next render.
  const isLocked = useRef(false);

  /** While the lock is on, `send` does nothing. */
  function setLock(isOn: boolean): void {
    isLocked.current = isOn;
    setIsSending(isOn);
  }

  /**
   * Shows why a request has failed. With a `PossibleDuplicateError`, nothing was sent, because the server may have
   * received the same request before. The user decides then whether to send it again.
   */
  function handleFailure(failure: unknown, sendAgain: () => void): void {
    if (resendDialog && failure instanceof PossibleDuplicateError) {
      askToSendAgain(failure, { ...resendDialog, sendAgain });
    } else {
      showFailure(failure, refusalText, getLabelAfterLeaving?.());
    }
  }

  /** Starts the request, unless an earlier one is still running. */
  function send(...input: Input): void {
    if (isLocked.current) return;
    setLock(true);
    void request(...input)
      .catch((failure: unknown) => handleFailure(failure, () => send(...input)))
      .finally(() => setLock(false));
  }

  return { isSending, send };
}
