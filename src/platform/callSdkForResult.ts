/**
 * Calls the SDK of another company and returns its result. Returns null if the SDK fails or doesn't answer within
 * `timeout` milliseconds.
 */
export async function callSdkForResult<Result>(
  call: () => Promise<Result>,
  timeout = 5000,
): Promise<Result | null> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const nullAfterTimeout = new Promise<null>((resolve) => {
    timer = setTimeout(() => resolve(null), timeout);
  });
  try {
    return await Promise.race([call(), nullAfterTimeout]);
  } catch {
    return null;
  } finally {
    clearTimeout(timer);
  }
}
