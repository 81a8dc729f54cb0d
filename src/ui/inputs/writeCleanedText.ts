import type { TextInputChangeEvent } from 'react-native';

import type { TextCleaner } from './cleanText';

/**
 * Writes the text that `clean` accepts into an input of a browser, without moving the cursor. React would write the
 * same text a moment later, but then the cursor would jump to the end. Phones don't need this.
 */
export function writeCleanedText(
  event: TextInputChangeEvent,
  previousText: string,
  clean: TextCleaner,
): void {
  const input = event.target as unknown as HTMLInputElement;
  const { inputType, data } = event.nativeEvent as unknown as InputEvent;
  const { value: text, selectionEnd } = input;
  const acceptedText = text && (clean(text) || previousText);
  if (acceptedText === text) return;
  // A browser can fill in several inputs at once. Safari would focus each one in which the cursor is set.
  if (input !== document.activeElement) return;

  if (selectionEnd === null) {
    // An input for an email address doesn't report where its cursor is. But the cursor is right behind a typed space,
    // so this command deletes the space.
    if (data === ' ') document.execCommand('delete');
    return;
  }

  input.value = acceptedText;
  const textAfterCursor = text.slice(selectionEnd);
  const isTextAfterCursorUnchanged = acceptedText.endsWith(textAfterCursor);
  const acceptedAfterCursor = isTextAfterCursorUnchanged
    ? textAfterCursor
    : textAfterCursor.replace(/\s/g, '');
  const cursor = Math.max(acceptedText.length - acceptedAfterCursor.length, 0);
  // The cursor must not be behind a comma. Backspace would delete only the comma, and `clean` would add it again. The
  // Delete key is different: it deletes the digit behind the comma.
  const isBehindComma = acceptedText[cursor - 1] === ',' && inputType !== 'deleteContentForward';
  const newCursor = isBehindComma ? cursor - 1 : cursor;
  input.setSelectionRange(newCursor, newCursor);
}
