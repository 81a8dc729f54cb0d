import type { TextInputChangeEvent } from 'react-native';

import type { TextCleaner } from './cleanText';

/**
 * Replaces the text that the user has typed in a browser by the text that `clean` accepts. If React did this, the
 * cursor would jump to the end.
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
  // Autofill can change other inputs, too. Safari would focus each input whose cursor is set.
  if (input !== document.activeElement) return;

  if (cursor === null) {
    // An email input doesn't tell the position of its cursor. But if the user has just typed a space, the cursor
    // is right behind that space, and this command deletes it.
    if (data === ' ') document.execCommand('delete');
    return;
  }

  input.value = acceptedText;
  const newCursor = findCursorPosition(acceptedText, text.slice(cursor), inputType);
  input.setSelectionRange(newCursor, newCursor);
}

/** Returns the position in the accepted text that has the same characters behind it as the cursor had before. */
function findCursorPosition(acceptedText: string, textAfterCursor: string, inputType: string): number {
  const isStillThere = acceptedText.endsWith(textAfterCursor);
  const acceptedAfterCursor = isStillThere ? textAfterCursor : textAfterCursor.replace(/\s/g, '');
  const cursor = Math.max(acceptedText.length - acceptedAfterCursor.length, 0);
  const isBehindComma = acceptedText[cursor - 1] === ',';
  const isDeleteKey = inputType === 'deleteContentForward';
  // Normally the cursor moves before a comma. Backspace would only delete the comma, which `clean` adds again. But the
  // Delete key deletes forwards, and needs the cursor behind the comma.
  return isBehindComma && !isDeleteKey ? cursor - 1 : cursor;
}
