/** The writes of those inputs that are still waiting for a pause in typing. */
export const pendingInputs = new Set<() => void>();

/** Call this before reading or rearranging what was typed: the last syllables may not be in the store yet. */
export function flushPendingInputs(): void {
  [...pendingInputs].forEach((write) => write());
}
