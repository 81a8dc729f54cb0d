import { useEffect, useRef, useState } from 'react';

import type { InputChange } from '../editorSlice';
import { useDebouncedState } from './useDebouncedState';

export type FieldProps = {
  target: string;
  value?: string;
  handleChange: (change: InputChange) => void;
};

/** Which later changes of the stored value the input shows. */
type Following = 'all' | 'nonEmpty' | 'none';

/**
 * The text that an input shows: typed here, and written to the store after a pause. When that write comes
 * back as `value` it is not put into the input again, since by then the keyboard may be composing the next
 * syllable, which would be lost or doubled.
 */
export function useFieldText(
  { target, value = '', handleChange }: FieldProps,
  following: Following,
  delay?: number,
) {
  const stored = useRef(value);
  // A photo may cut the text off again right after it was written. `value` then looks as if nothing had happened.
  const [writes, setWrites] = useState(0);

  function write(typed: string): void {
    if (typed === stored.current) return;
    stored.current = typed;
    handleChange({ target, value: typed });
    if (following === 'all') setWrites((count) => count + 1);
  }
  const [text, setText] = useDebouncedState(write, delay, value);

  useEffect(() => {
    if (value === stored.current) return;
    stored.current = value;
    if (following === 'all' || (following === 'nonEmpty' && value !== '')) setText(value);
  }, [value, writes, following, setText]);

  return [text, setText] as const;
}
