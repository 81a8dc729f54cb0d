/** For each input whose typed text is not in the store yet, a function that stores the text at once. */
export const pendingInputs = new Set<() => void>();

/**
 * Stores the texts of all inputs immediately. Normally, an input stores its text when the user stops typing for a
 * moment. So call this before you read typed texts from the store.
 */
export function flushPendingInputs(): void {
  [...pendingInputs].forEach((storeText) => storeText());
}
