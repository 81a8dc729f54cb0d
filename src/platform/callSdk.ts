const note = (failure: unknown) => console.warn('An outside SDK failed.', failure);

/**
 * Tells an outside SDK something. An SDK that fails or is not set up must not crash the app: its failure
 * goes into the log, which is sent along with the next crash report.
 */
export function callSdk(sdk: () => unknown): void {
  try {
    Promise.resolve(sdk()).catch(note);
  } catch (failure) {
    note(failure);
  }
}
