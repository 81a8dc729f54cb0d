import { useEffect, useRef, useState } from 'react';

import type { InputChange } from '../editorSlice';
import { useDebouncedState } from './useDebouncedState';

export type FieldProps = {
  target: string;
  value?: string;
  handleChange: (change: InputChange) => void;
};

/** Which texts the input takes over if `value` was not changed by the input itself, but elsewhere. */
type AcceptedChanges = 'all' | 'nonEmpty' | 'none';

/**
 * Returns the text of an input and its setter. When the user pauses, `handleChange` stores the text.
 *
 * The stored text then comes back as `value`. The input must ignore it: a new text would disturb the Korean syllable
 * that the user is typing. It only shows a `value` that was changed elsewhere, if `acceptedChanges` allows that.
 */
export function useFieldText(
  { target, value = '', handleChange }: FieldProps,
  acceptedChanges: AcceptedChanges,
  delay?: number,
) {
  const storedText = useRef(value);
  // Makes the effect below run after each write, even if `value` is the same as before. An example: the user types "b"
  // after "a", and then inserts a photo between them. The "b" moves to another input, so `value` is "a" again, but this
  // input still shows "ab".
  const [writeCount, setWriteCount] = useState(0);

  /** Runs when the user pauses. */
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
