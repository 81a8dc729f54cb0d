import { useCallback, useEffect, useEffectEvent, useRef } from 'react';

/** As long as the app's requests may take. */
export const ANSWER_TIMEOUT = 10_000;

type Options = {
  url: string;
  onSilence: () => void;
  timeout?: number;
  /** Asked when the time is over: a page that is merely slow gets as long as it takes. */
  isAlive?: () => Promise<boolean>;
};

/** Tells when a host has not begun to answer in time. The returned function takes note of the answer. */
export function useAnswerTimeout({ url, onSilence, timeout = ANSWER_TIMEOUT, isAlive }: Options): () => void {
  const isSettled = useRef(false);
  const giveUp = useEffectEvent(async () => {
    if (isSettled.current || (await isAlive?.()) || isSettled.current) return;
    onSilence();
  });

  useEffect(() => {
    isSettled.current = false;
    const timer = setTimeout(() => void giveUp(), timeout);
    return () => {
      isSettled.current = true;
      clearTimeout(timer);
    };
  }, [url, timeout]);

  return useCallback(() => {
    isSettled.current = true;
  }, []);
}
