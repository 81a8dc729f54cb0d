import type { TextInputChangeEvent } from 'react-native';

import type { TextCleaner } from './cleanText';

/**
 * Writes into a browser's field what it takes, and puts the caret where it was. React would write the same a moment
 * later, and leave the caret behind it. Phones keep it by themselves.
 */
export function writeCleanedText(event: TextInputChangeEvent, former: string, clean: TextCleaner): void {
  const field = event.target as unknown as HTMLInputElement;
  const { inputType, data } = event.nativeEvent as unknown as InputEvent;
  const { value: text, selectionEnd } = field;
  const taken = text && (clean(text) || former);
  // What is filled in may change several fields. Safari would turn to each whose caret is set.
  if (taken === text || field !== document.activeElement) return;

  if (selectionEnd === null) {
    // An address does not tell its caret. That stands behind the blank that was typed.
    if (data === ' ') document.execCommand('delete');
    return;
  }
  field.value = taken;
  const behind = text.slice(selectionEnd);
  const { length } = taken.endsWith(behind) ? behind : behind.replace(/\s/g, '');
  const caret = Math.max(taken.length - length, 0);
  // A comma comes back. The next key that deletes has to find a digit.
  const isBehindComma = taken[caret - 1] === ',' && inputType !== 'deleteContentForward';
  const place = isBehindComma ? caret - 1 : caret;
  field.setSelectionRange(place, place);
}
