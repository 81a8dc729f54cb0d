import { isProgrammingError, reportFailure } from '@/core/api/reportFailure';
import { getRefusal, type Refusal } from '@/core/api/requestFailure';
import { MemberHasLeft, UnknownEnd } from '@/core/api/sending';

import { Toast } from './Toast';

export const UNKNOWN_END = '처리되었는지 확인하지 못했습니다.\n잠시 후 다시 시도해 주세요.';
export const OWN_FAULT = '앱에 오류가 발생했습니다.\n잠시 후 다시 시도해 주세요.';
const NO_CONNECTION = '서버에 연결하지 못했습니다.\n잠시 후 다시 시도해 주세요.';

type Words = string | ((refusal: Refusal) => string);

/** For a refusal that the server may explain. What it says of its own faults is not meant for people. */
export const serverMessageOr =
  (words: string) =>
  ({ status, data }: Refusal) =>
    (status < 500 && data?.message) || words;

/**
 * Says how a sending has ended that was not done. The feature has the words for a refusal: one text, or what it
 * makes of the server's answer. Whoever has left the form is told `what` has failed.
 */
export function showFailure(failure: unknown, words: Words, what?: string | false): void {
  const text = describeFailure(failure, words);
  if (text !== undefined) Toast.show(what ? `${what}\n${text}` : text);
}

/** The same for a form that has a place for it. Nothing when the login has opened, and says it, or another member is there. */
export function describeFailure(failure: unknown, words: Words): string | undefined {
  const refusal = getRefusal(failure);
  if (refusal?.status === 401 || failure instanceof MemberHasLeft) return undefined;
  if (refusal) return typeof words === 'string' ? words : words(refusal);
  if (failure instanceof UnknownEnd) return UNKNOWN_END;
  if (!isProgrammingError(failure)) return NO_CONNECTION;
  reportFailure(failure);
  return OWN_FAULT;
}
