import type { InAppMessage } from './inAppMessageApi';

/** A screen may have several messages for an A/B test. `test` is the variant of this user, such as "A". */
export function chooseInAppMessage(
  messages: readonly InAppMessage[],
  test: string | undefined,
): InAppMessage | undefined {
  return messages.length > 1 ? messages.find(({ environment }) => environment === test) : messages[0];
}
