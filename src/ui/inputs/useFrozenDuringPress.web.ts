import { useEffect, useState } from 'react';

const RELEASE_EVENTS = ['mouseup', 'dragend', 'contextmenu'];

/**
 * Returns the value, but ignores its changes while a mouse button is pressed. Use it for the error message below an
 * input: if the message appeared during a press, it could move the pressed button away from the mouse, and the browser
 * would not count the click.
 */
export function useFrozenDuringPress<Value>(value: Value): Value {
  const [isPressed, setIsPressed] = useState(false);
  const [shownValue, setShownValue] = useState(value);
  if (!isPressed && shownValue !== value) setShownValue(value);

  useEffect(() => {
    const listening = new AbortController();
    const options = { capture: true, signal: listening.signal };
    window.addEventListener('mousedown', () => setIsPressed(true), options);
    for (const event of RELEASE_EVENTS) window.addEventListener(event, () => setIsPressed(false), options);
    return () => listening.abort();
  }, []);

  return shownValue;
}
