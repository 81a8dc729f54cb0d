import { useEffect, useRef, useState } from 'react';

import type { InputChange } from '../editorSlice';
import { useDebouncedState } from './useDebouncedState';

export type FieldProps = {
  target: string;
  value?: string;
  handleChange: (change: InputChange) => void;
};

/** Other code can also change the stored text of an input. This says which of these new texts the input shows. */
type AcceptedChanges = 'all' | 'nonEmpty' | 'none';

/**
 * Returns the text of an input and its setter. When the user stops typing for a moment, `handleChange` stores the text.
 *
 * The stored text then comes back as `value`. The input must ignore it, because setting the text would disturb a Korean
 * syllable that the user is typing. If other code has changed `value`, `acceptedChanges` says if the input shows it.
 */
export function useFieldText(
  { target, value = '', handleChange }: FieldProps,
  acceptedChanges: AcceptedChanges,
  delay?: number,
) {
  const storedText = useRef(value);
  // Makes the effect below run each time the text was stored, even if `value` is the same as before. An example:
  // the user changes "a" into "ab", and inserts a photo before the "b". The "b" moves to another input. `value` is
  // "a", as it was before, but this input still shows "ab".
  const [writeCount, setWriteCount] = useState(0);

  /** Stores the typed text. Runs when the user stops typing for a moment. */
  function storeText(typed: string): void {
    if (typed === storedText.current) return;
    storedText.current = typed;
    handleChange({ target, value: typed });
    if (acceptedChanges === 'all') setWriteCount((count) => count + 1);
  }
  const [text, setText] = useDebouncedState(storeText, delay, value);

  useEffect(() => {
    const wasStoredByThisInput = value === storedText.current;
    if (wasStoredByThisInput) return;
    storedText.current = value;
    const isAccepted = acceptedChanges === 'all' || (acceptedChanges === 'nonEmpty' && value !== '');
    if (isAccepted) setText(value);
  }, [value, writeCount, acceptedChanges, setText]);

  return [text, setText] as const;
}
