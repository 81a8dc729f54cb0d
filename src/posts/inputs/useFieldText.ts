import { useEffect, useRef, useState } from 'react';

import type { InputChange } from '../editorSlice';
import { useDebouncedState } from './useDebouncedState';

export type FieldProps = {
  target: string;
  value?: string;
  handleChange: (change: InputChange) => void;
};

/** Which changes of `value` the input shows, if they don't come from the input itself. */
type AcceptedChanges = 'all' | 'nonEmpty' | 'none';

/**
 * Returns the text of an input and its setter. What the user types is stored with `handleChange` after a short pause,
 * and then returns as `value`. The input ignores this `value`: the user may be typing the next Korean syllable by then,
 * and a new text would remove or double that syllable. Only changes from elsewhere get into the input.
 */
export function useFieldText(
  { target, value = '', handleChange }: FieldProps,
  acceptedChanges: AcceptedChanges,
  delay?: number,
) {
  const storedText = useRef(value);
  // Makes the effect below run after each write, also if `value` is the same as before. This happens if a photo is
  // inserted right after the write: the text behind the cursor then moves into another input.
  const [writeCount, setWriteCount] = useState(0);

  function storeText(typed: string): void {
    if (typed === storedText.current) return;
    storedText.current = typed;
    handleChange({ target, value: typed });
    if (acceptedChanges === 'all') setWriteCount((count) => count + 1);
  }
  const [text, setText] = useDebouncedState(storeText, delay, value);

  useEffect(() => {
    const isOwnChange = value === storedText.current;
    if (isOwnChange) return;
    storedText.current = value;
    const isAccepted = acceptedChanges === 'all' || (acceptedChanges === 'nonEmpty' && value !== '');
    if (isAccepted) setText(value);
  }, [value, writeCount, acceptedChanges, setText]);

  return [text, setText] as const;
}
