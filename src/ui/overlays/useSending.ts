import { useRef, useState } from 'react';

import { MayHaveArrived } from '@/core/api/sending';

import { askToSendAgain, type ResendDialogOptions } from './askToSendAgain';
import { showFailure } from './showFailure';

/**
 * One press is one request: the next ones count only after it has ended. `isSending` is for the button. The reader is
 * told how it ended if it was not done: `words` are for a refusal. `earlier` is for what must not exist twice, and
 * `nameLeft` names what has failed to a sender who has left.
 */
export function useSending<Input extends unknown[], Found = unknown>(
  perform: (...input: Input) => Promise<unknown>,
  words: Parameters<typeof showFailure>[1] = '오류가 발생했습니다.',
  earlier?: ResendDialogOptions<Found>,
  nameLeft?: () => string | false,
) {
  const [isSending, setIsSending] = useState(false);
  // A second tap may come before the next render.
  const isLocked = useRef(false);

  function setLock(isOn: boolean): void {
    isLocked.current = isOn;
    setIsSending(isOn);
  }

  function send(...input: Input): void {
    if (isLocked.current) return;
    setLock(true);
    void perform(...input)
      .catch((failure: unknown) => {
        if (earlier && failure instanceof MayHaveArrived)
          askToSendAgain(failure, { ...earlier, sendAgain: () => send(...input) });
        else showFailure(failure, words, nameLeft?.());
      })
      .finally(() => setLock(false));
  }

  return { isSending, send };
}
