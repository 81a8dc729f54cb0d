import { useRef, useState } from 'react';

import { PossibleDuplicateError } from '@/core/api/sending';

import { askToSendAgain, type ResendDialogOptions } from './askToSendAgain';
import { showFailure } from './showFailure';

/**
 * For a button that sends a request. While a request is running, `send` does nothing. If the request fails, a toast
 * shows why.
 */
export function useSending<Input extends unknown[], Found = unknown>(
  request: (...input: Input) => Promise<unknown>,
  /** What the toast says if the server refuses the request. Other failures have their own texts. */
  refusalText: Parameters<typeof showFailure>[1] = '오류가 발생했습니다.',
  /**
   * For a request that must not be carried out twice, such as a new post. If the server may have received it already, a
   * dialog asks whether to send it again.
   */
  resendDialog?: ResendDialogOptions<Found>,
  /**
   * If the user has left the screen, this returns the name of what was sent, such as "카페" (cafe). The toast then
   * begins with "[카페]".
   */
  getLabelAfterLeaving?: () => string | false,
) {
  const [isSending, setIsSending] = useState(false);
  // `isSending` changes only with the next render, which is too late for a quick second tap.
  const isLocked = useRef(false);

  /** Blocks further calls of `send` while a request is running. */
  function setLock(isOn: boolean): void {
    isLocked.current = isOn;
    setIsSending(isOn);
  }

  function showFailureOrAskToResend(failure: unknown, sendAgain: () => void): void {
    if (resendDialog && failure instanceof PossibleDuplicateError) {
      // This request was not sent, because the server may have received an earlier one with the same content.
      askToSendAgain(failure, { ...resendDialog, sendAgain });
    } else {
      showFailure(failure, refusalText, getLabelAfterLeaving?.());
    }
  }

  function send(...input: Input): void {
    if (isLocked.current) return;
    setLock(true);
    const sendAgain = () => send(...input);
    void request(...input)
      .catch((failure: unknown) => showFailureOrAskToResend(failure, sendAgain))
      .finally(() => setLock(false));
  }

  return { isSending, send };
}
