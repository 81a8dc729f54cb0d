import type { InAppMessage } from './inAppMessageApi';

/**
 * Chooses the message for this user. Several messages belong to an A/B test: each is for one variant of the test, and
 * `test` is the user's variant.
 */
export function chooseInAppMessage(
  messages: readonly InAppMessage[],
  test: string | undefined,
): InAppMessage | undefined {
  return messages.length > 1 ? messages.find(({ environment }) => environment === test) : messages[0];
}
