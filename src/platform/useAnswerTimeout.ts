import { useCallback, useEffect, useEffectEvent, useRef } from 'react';

/** Milliseconds. Requests to the app's main server have the same timeout. */
export const ANSWER_TIMEOUT = 10_000;

type Options = {
  url: string;
  onSilence: () => void;
  timeout?: number;
  /** Called after the timeout. If it returns true, the host is only slow, and `onSilence` is not called. */
  isAlive?: () => Promise<boolean>;
};

/**
 * Calls `onSilence` if the host of a page doesn't answer in time. Returns a function: call it when the host has
 * answered.
 */
export function useAnswerTimeout({ url, onSilence, timeout = ANSWER_TIMEOUT, isAlive }: Options): () => void {
  /** True once the host has answered, or the page is closed. */
  const isSettled = useRef(false);
  const handleTimeout = useEffectEvent(async () => {
    if (isSettled.current) return;
    const isOnlySlow = await isAlive?.();
    // The host may have answered during this check.
    if (!isOnlySlow && !isSettled.current) onSilence();
  });

  useEffect(() => {
    isSettled.current = false;
    const timer = setTimeout(() => void handleTimeout(), timeout);
    return () => {
      isSettled.current = true;
      clearTimeout(timer);
    };
  }, [url, timeout]);

  return useCallback(() => {
    isSettled.current = true;
  }, []);
}
