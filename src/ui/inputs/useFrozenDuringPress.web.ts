import { useEffect, useState } from 'react';

const RELEASES = ['mouseup', 'dragend', 'contextmenu'];

/**
 * The value as it was when the present press began. A press takes the focus from a field, whose check then
 * adds or removes a line: the control below would move away before the browser has made a click of it.
 */
export function useFrozenDuringPress<Value>(value: Value): Value {
  const [isPressed, setIsPressed] = useState(false);
  const [shown, setShown] = useState(value);
  if (!isPressed && shown !== value) setShown(value);

  useEffect(() => {
    const listening = new AbortController();
    const options = { capture: true, signal: listening.signal };
    window.addEventListener('mousedown', () => setIsPressed(true), options);
    for (const release of RELEASES) window.addEventListener(release, () => setIsPressed(false), options);
    return () => listening.abort();
  }, []);

  return shown;
}
