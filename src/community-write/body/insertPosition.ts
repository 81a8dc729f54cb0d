import { Keyboard } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { getPositionAfterLastText, type InsertPosition } from '@/posts/mixedContent';

import { readPostInProgress } from '../rules/postInProgress';

/**
 * Returns where a new link or photo is inserted: at the cursor, or at the end of the post if no text is focused. In a
 * browser, a tap on the toolbar takes the focus away from the text. So there, this returns the cursor position from
 * before the tap.
 */
export function readInsertPosition(): InsertPosition {
  // Some browsers on phones leave the focus in the text after the tap. Then this removes it, so that the latest change
  // of the cursor is the loss of the focus in every browser.
  if (isWeb) Keyboard.dismiss();
  const post = readPostInProgress();
  const [slot, offset] = isWeb
    ? [post.mixedContentCursor, post.mixedContentInputSelectionPos]
    : [post.mixedContentCursorPrev, post.mixedContentInputSelectionPosPrev];
  const slots = post.inputData.mixedContent;
  return slots[slot]?.type === 'text'
    ? { insertItemPos: slot, insertCursorPos: offset }
    : getPositionAfterLastText(slots);
}
