type Failure = { error?: unknown; message?: unknown; originalError?: unknown };

/** Returns the cause of an SDK's error for the error reporter. Each SDK has the cause in another field. */
export function getFailureCause(failure: unknown): unknown {
  const { error, message, originalError } = (failure ?? {}) as Failure;
  return error || message || originalError || failure;
}
