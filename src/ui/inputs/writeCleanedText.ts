import type { TextInputChangeEvent } from 'react-native';

import type { TextCleaner } from './cleanText';

/**
 * Replaces the text that the user has typed in a browser by the text that `clean` accepts. React would do this, too,
 * but the cursor would jump to the end.
 */
export function writeCleanedText(
  event: TextInputChangeEvent,
  previousText: string,
  clean: TextCleaner,
): void {
  const input = event.target as unknown as HTMLInputElement;
  const { inputType, data } = event.nativeEvent as unknown as InputEvent;
  const { value: text, selectionEnd: cursor } = input;
  const isEmptied = text === '';
  const acceptedText = isEmptied ? '' : clean(text) || previousText;
  if (acceptedText === text) return;
  // Autofill also changes inputs that don't have the focus. Safari would focus them if their cursor was set.
  if (input !== document.activeElement) return;

  if (cursor === null) {
    // An email input doesn't tell the position of its cursor. But after the user has typed a space, the cursor is right
    // behind that space, and this command deletes it.
    if (data === ' ') document.execCommand('delete');
    return;
  }

  input.value = acceptedText;
  const newCursor = findCursorPosition(acceptedText, text.slice(cursor), inputType);
  input.setSelectionRange(newCursor, newCursor);
}

/**
 * Returns the new position of the cursor: before the same characters as in the typed text. For example, "010-1|234"
 * becomes "0101|234".
 */
function findCursorPosition(acceptedText: string, textAfterCursor: string, inputType: string): number {
  const isUnchanged = acceptedText.endsWith(textAfterCursor);
  // If the text after the cursor has changed, `clean` has removed its spaces.
  const acceptedAfterCursor = isUnchanged ? textAfterCursor : textAfterCursor.replace(/\s/g, '');
  const cursor = Math.max(acceptedText.length - acceptedAfterCursor.length, 0);
  const isBehindComma = acceptedText[cursor - 1] === ',';
  const isDeleteKey = inputType === 'deleteContentForward';
  // In "42,|000", Backspace would only delete the comma, and `clean` would add it again. So the cursor moves before the
  // comma. But the Delete key deletes forwards, and needs the cursor behind the comma.
  return isBehindComma && !isDeleteKey ? cursor - 1 : cursor;
}
