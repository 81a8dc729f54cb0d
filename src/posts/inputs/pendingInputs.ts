/**
 * One function for each input whose latest text is not in the store yet. The function stores that text at once: see
 * `useDebouncedState`.
 */
export const pendingInputs = new Set<() => void>();

/**
 * Stores the texts of all inputs at once. Call this before you read typed texts from the store: an input stores its
 * text only after a short pause, so the last letters may be missing there.
 */
export function flushPendingInputs(): void {
  [...pendingInputs].forEach((storeText) => storeText());
}
