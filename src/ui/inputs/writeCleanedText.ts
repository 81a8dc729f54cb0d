import type { TextInputChangeEvent } from 'react-native';

import type { TextCleaner } from './cleanText';

/**
 * Call this when the user has changed the text of an input in a browser. Writes the text that `clean` accepts into the
 * input, and leaves the cursor where it is. React would write the same text a moment later, but then the cursor would
 * jump to the end. Phones don't need this.
 */
export function writeCleanedText(
  event: TextInputChangeEvent,
  previousText: string,
  clean: TextCleaner,
): void {
  const input = event.target as unknown as HTMLInputElement;
  const { inputType, data } = event.nativeEvent as unknown as InputEvent;
  const { value: text, selectionEnd: cursor } = input;
  // If `clean` accepts nothing, the previous text returns. But the user can always empty the input.
  const acceptedText = text && (clean(text) || previousText);
  if (acceptedText === text) return;
  // A browser can fill in several inputs at once. If the cursor were set in each of them, Safari would focus each one.
  if (input !== document.activeElement) return;

  if (cursor === null) {
    // An input for an email address doesn't report the position of its cursor. But after the user has typed a space,
    // the cursor is right behind the space, and this command deletes it.
    if (data === ' ') document.execCommand('delete');
    return;
  }

  input.value = acceptedText;
  const newCursor = findCursorPosition(acceptedText, text.slice(cursor), inputType);
  input.setSelectionRange(newCursor, newCursor);
}

/**
 * Returns the position of the cursor in the accepted text. The cursor stays before the same characters as in the text
 * that the user has typed: `typedAfterCursor` is the part of that text behind the cursor.
 */
function findCursorPosition(acceptedText: string, typedAfterCursor: string, inputType: string): number {
  const isUnchanged = acceptedText.endsWith(typedAfterCursor);
  const acceptedAfterCursor = isUnchanged ? typedAfterCursor : typedAfterCursor.replace(/\s/g, '');
  const cursor = Math.max(acceptedText.length - acceptedAfterCursor.length, 0);
  // Behind a comma, Backspace would delete only the comma, and `clean` would add it again. So the cursor moves before
  // the comma. But a user who presses the Delete key wants to delete the digit behind the comma next.
  const isBehindComma = acceptedText[cursor - 1] === ',';
  const isDeleteKey = inputType === 'deleteContentForward';
  return isBehindComma && !isDeleteKey ? cursor - 1 : cursor;
}
