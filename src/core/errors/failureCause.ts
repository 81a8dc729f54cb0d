type Failure = { error?: unknown; message?: unknown; originalError?: unknown };

/** Returns the cause of a failure for the error reporter. Each SDK wraps it in another field. */
export function getFailureCause(failure: unknown): unknown {
  const { error, message, originalError } = (failure ?? {}) as Failure;
  return error || message || originalError || failure;
}
