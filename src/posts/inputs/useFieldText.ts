import { useEffect, useRef, useState } from 'react';

import type { InputChange } from '../editorSlice';
import { useDebouncedState } from './useDebouncedState';

export type FieldProps = {
  target: string;
  value?: string;
  handleChange: (change: InputChange) => void;
};

/** Which changes of `value` the input shows, if the user has not typed them into this input. */
type AcceptedChanges = 'all' | 'nonEmpty' | 'none';

/**
 * Returns the text of an input and its setter. After a short pause, `handleChange` stores what the user has typed.
 *
 * The stored text then comes back as `value`, and the input ignores it. By then the user may be typing the next Korean
 * syllable, and a new text would remove or double that syllable. The input only takes over texts that were changed
 * elsewhere, as far as `acceptedChanges` allows.
 */
export function useFieldText(
  { target, value = '', handleChange }: FieldProps,
  acceptedChanges: AcceptedChanges,
  delay?: number,
) {
  const storedText = useRef(value);
  // Makes the effect below run after each write, even if `value` has not changed. For example, the user types at the
  // end of a text and then inserts a photo before the typed letters. They move into another input, and `value` is the
  // same text as before the typing.
  const [writeCount, setWriteCount] = useState(0);

  /** Runs when the user has stopped typing. */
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
