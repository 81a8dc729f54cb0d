import type { InAppMessage } from './inAppMessageApi';

/** One of several messages is shown only to those whose variant it is. */
export function chooseInAppMessage(
  messages: readonly InAppMessage[],
  test: string | undefined,
): InAppMessage | undefined {
  return messages.length > 1 ? messages.find(({ environment }) => environment === test) : messages[0];
}
