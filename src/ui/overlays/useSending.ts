import { useRef, useState } from 'react';

import { PossibleDuplicateError } from '@/core/api/sending';

import { askToSendAgain, type ResendDialogOptions } from './askToSendAgain';
import { showFailure } from './showFailure';

/**
 * For a button that sends a request. `send` starts the request, unless an earlier one is still running. If the request
 * fails, a toast shows why.
 */
export function useSending<Input extends unknown[], Found = unknown>(
  request: (...input: Input) => Promise<unknown>,
  /** What the toast says if the server refuses the request. Other failures have their own texts. */
  refusalText: Parameters<typeof showFailure>[1] = '오류가 발생했습니다.',
  /** For a request that must not be carried out twice: a dialog asks if the server may have received it already. */
  resendDialog?: ResendDialogOptions<Found>,
  /** Returns the name of what was sent if the user has left the screen. The toast then begins with this name. */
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

  function handleFailure(failure: unknown, sendAgain: () => void): void {
    if (resendDialog && failure instanceof PossibleDuplicateError) {
      // Nothing was sent, because the server may have received the same request before. Let the user decide.
      askToSendAgain(failure, { ...resendDialog, sendAgain });
    } else {
      showFailure(failure, refusalText, getLabelAfterLeaving?.());
    }
  }

  function send(...input: Input): void {
    if (isLocked.current) return;
    setLock(true);
    void request(...input)
      .catch((failure: unknown) => handleFailure(failure, () => send(...input)))
      .finally(() => setLock(false));
  }

  return { isSending, send };
}
