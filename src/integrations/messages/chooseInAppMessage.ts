import type { InAppMessage } from './inAppMessageApi';

/**
 * Chooses the message for this user. Several messages belong to an A/B test: each is for one variant of the
 * test, and `testVariant` is the user's variant.
 */
export function chooseInAppMessage(
  messages: readonly InAppMessage[],
  testVariant: string | undefined,
): InAppMessage | undefined {
  return messages.length > 1 ? messages.find(({ environment }) => environment === testVariant) : messages[0];
}
