import type { TextInputChangeEvent } from 'react-native';

import type { Clean } from './cleanText';

/**
 * Writes into a browser's field what it takes, and puts the caret where it was. React would write the same a moment
 * later, and leave the caret behind it. Phones keep it by themselves.
 */
export function keepCaret(event: TextInputChangeEvent, former: string, clean: Clean): void {
  const field = event.target as unknown as HTMLInputElement;
  const { value: text, selectionEnd } = field;
  const taken = text && (clean(text) || former);
  if (taken === text) return;
  // That of an address is not told. It stands behind the blank that was typed.
  if (selectionEnd === null && taken === former) document.execCommand('delete');
  else field.value = taken;
  if (selectionEnd === null) return;

  const behind = text.slice(selectionEnd);
  const { length } = taken.endsWith(behind) ? behind : behind.replace(/\s/g, '');
  const caret = Math.max(taken.length - length, 0);
  // A comma comes back. The next key that deletes has to find a digit.
  const { inputType } = event.nativeEvent as unknown as InputEvent;
  const isBeforeComma = taken[caret - 1] === ',' && inputType !== 'deleteContentForward';
  field.setSelectionRange(caret - Number(isBeforeComma), caret - Number(isBeforeComma));
}
