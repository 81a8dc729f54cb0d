/**
 * For each input in which the user is still typing, a function that stores its text at once: see `useDebouncedState`.
 */
export const pendingInputs = new Set<() => void>();

/** Call this before you read or move typed texts. Without it, the last letters may not be in the store yet. */
export function flushPendingInputs(): void {
  [...pendingInputs].forEach((storeText) => storeText());
}
