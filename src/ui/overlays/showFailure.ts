import { isProgrammingError, reportFailure } from '@/core/api/reportFailure';
import { getRefusal, type Refusal } from '@/core/api/requestFailure';
import { MemberLeftError, UnknownOutcomeError } from '@/core/api/sending';

import { Toast } from './Toast';

/** For a request that got no answer: the server may have carried it out, or not. */
export const UNKNOWN_OUTCOME_TEXT = '요청이 처리되었는지 확인하지 못했습니다.\n잠시 후 다시 시도해 주세요.';
/** For an error in the app's own code. */
export const APP_ERROR_TEXT = '앱에 오류가 발생했습니다.\n잠시 후 다시 시도해 주세요.';
const NO_CONNECTION = '서버에 연결하지 못했습니다.\n잠시 후 다시 시도해 주세요.';

type RefusalText = string | ((refusal: Refusal) => string);

/**
 * Returns a function for the parameter `refusalText` of `showFailure`. The toast then shows the message that the server
 * has sent, or `defaultText` if there is none.
 */
export const createRefusalMessage =
  (defaultText: string) =>
  ({ status, data }: Refusal) => {
    const isMessageForUsers = status < 500;
    return (isMessageForUsers && data?.message) || defaultText;
  };

/**
 * Shows a toast that says why a request has failed. `refusalText` is only for a request that the server has refused.
 * Other failures, such as a lost connection, have their own texts.
 */
export function showFailure(failure: unknown, refusalText: RefusalText, itemLabel?: string | false): void {
  const text = describeFailure(failure, refusalText);
  if (text === undefined) return;
  // The label says what was sent, for a user who has left the form.
  Toast.show(itemLabel ? `[${itemLabel}] ${text}` : text);
}

/** Returns the text that `showFailure` would show. Undefined if the user needs no message. */
export function describeFailure(failure: unknown, refusalText: RefusalText): string | undefined {
  const refusal = getRefusal(failure);
  const hasLoginOpened = refusal?.status === 401; // The session has expired, so the user has to log in.
  const hasSenderSignedOut = failure instanceof MemberLeftError;
  if (hasLoginOpened || hasSenderSignedOut) return undefined;
  if (refusal) return typeof refusalText === 'string' ? refusalText : refusalText(refusal);
  if (failure instanceof UnknownOutcomeError) return UNKNOWN_OUTCOME_TEXT;
  if (!isProgrammingError(failure)) return NO_CONNECTION;
  reportFailure(failure);
  return APP_ERROR_TEXT;
}
