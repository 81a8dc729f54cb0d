type Failure = { error?: unknown; message?: unknown; originalError?: unknown };

/** What the error reporter is told of a failure: the outside SDKs each wrap the cause in their own way. */
export function getFailureCause(failure: unknown): unknown {
  const { error, message, originalError } = (failure ?? {}) as Failure;
  return error || message || originalError || failure;
}
