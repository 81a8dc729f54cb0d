/** Asks an outside SDK. The answer is null when the SDK fails or takes too long: the app never hangs on it. */
export async function callSdkForResult<Answer>(
  sdk: () => Promise<Answer>,
  patience = 5000,
): Promise<Answer | null> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const silence = new Promise<null>((resolve) => {
    timer = setTimeout(() => resolve(null), patience);
  });
  try {
    return await Promise.race([sdk(), silence]);
  } catch {
    return null;
  } finally {
    clearTimeout(timer);
  }
}
