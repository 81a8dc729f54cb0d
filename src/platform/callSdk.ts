const logFailure = (failure: unknown) => console.warn('An outside SDK failed.', failure);

/**
 * Calls the SDK of another company without waiting for a result. If the SDK fails or is not set up, the app goes on.
 * The failure is only logged. The next crash report contains the log.
 */
export function callSdk(call: () => unknown): void {
  try {
    Promise.resolve(call()).catch(logFailure);
  } catch (failure) {
    logFailure(failure);
  }
}
