import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { pendingInputs } from './pendingInputs';

const INPUT_DELAY = 200;

/** A text, and a callback that runs once it has stopped changing, or earlier on `flushPendingInputs`. */
export function useDebouncedState(callback: (text: string) => void, delay = INPUT_DELAY, initialText = '') {
  const [text, setText] = useState(initialText);
  const reported = useRef(initialText);
  const report = useEffectEvent(() => callback(text));

  useEffect(() => {
    if (text === reported.current) return undefined;
    const stopWaiting = () => {
      clearTimeout(timer);
      pendingInputs.delete(write);
    };
    const write = () => {
      stopWaiting();
      reported.current = text;
      report();
    };
    const timer = setTimeout(write, delay);
    pendingInputs.add(write);
    return stopWaiting;
  }, [text, delay]);

  return [text, setText] as const;
}
