const logFailure = (failure: unknown) => console.warn('An outside SDK failed.', failure);

/** Calls the SDK of another company, without waiting for a result. A failure of the SDK is only logged. */
export function callSdk(call: () => unknown): void {
  try {
    Promise.resolve(call()).catch(logFailure);
  } catch (failure) {
    logFailure(failure);
  }
}
