import { useRef, useState } from 'react';

/** One press is one request: the next ones count only after it has ended. `isSending` is for the button. */
export function useSending<Input extends unknown[]>(perform: (...input: Input) => Promise<unknown>) {
  const [isSending, setIsSending] = useState(false);
  // A second tap may come before the next render.
  const isLocked = useRef(false);

  function setLock(isOn: boolean): void {
    isLocked.current = isOn;
    setIsSending(isOn);
  }

  return {
    isSending,
    send: (...input: Input): void => {
      if (isLocked.current) return;
      setLock(true);
      void perform(...input).finally(() => setLock(false));
    },
  };
}
