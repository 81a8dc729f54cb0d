import type { InAppMessage } from './inAppMessageApi';

/**
 * Chooses the message for this user. If there are several, they belong to an A/B test, and each is for one variant of
 * the test. `testVariant` is the user's variant.
 */
export function chooseInAppMessage(
  messages: readonly InAppMessage[],
  testVariant: string | undefined,
): InAppMessage | undefined {
  return messages.length > 1 ? messages.find(({ environment }) => environment === testVariant) : messages[0];
}
