import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { pendingInputs } from './pendingInputs';

/** Milliseconds without a change after which the callback runs. */
const DEFAULT_DELAY = 200;

/** Like `useState` for a text. Also calls `callback` when the text has not changed for `delay` milliseconds. */
export function useDebouncedState(callback: (text: string) => void, delay = DEFAULT_DELAY, initialText = '') {
  const [text, setText] = useState(initialText);
  const lastReportedText = useRef(initialText);
  const runCallback = useEffectEvent(() => callback(text));

  useEffect(() => {
    if (text === lastReportedText.current) return undefined;
    const cancel = () => {
      clearTimeout(timer);
      pendingInputs.delete(reportText);
    };
    const reportText = () => {
      cancel();
      lastReportedText.current = text;
      runCallback();
    };
    const timer = setTimeout(reportText, delay);
    // `flushPendingInputs` can call `reportText` before the delay is over.
    pendingInputs.add(reportText);
    return cancel;
  }, [text, delay]);

  return [text, setText] as const;
}
