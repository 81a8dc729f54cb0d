import { Keyboard } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { getEndPosition, type InsertPosition } from '@/posts/mixedContent';

import { readPostInProgress } from '../rules/postInProgress';

/**
 * Returns the position for a new link or photo: that of the cursor, or the end of the post if no text has the focus. In a
 * browser, a tap on the toolbar moves the focus out of the text. So there, this reads the cursor before its latest change.
 */
export function readInsertPosition(): InsertPosition {
  // Some browsers on phones leave the focus in the text after the tap. Then this removes it, so that the latest change of
  // the cursor is the loss of the focus in every browser.
  if (isWeb) Keyboard.dismiss();
  const post = readPostInProgress();
  const [slot, offset] = isWeb
    ? [post.mixedContentCursor, post.mixedContentInputSelectionPos]
    : [post.mixedContentCursorPrev, post.mixedContentInputSelectionPosPrev];
  const slots = post.inputData.mixedContent;
  return slots[slot]?.type === 'text'
    ? { insertItemPos: slot, insertCursorPos: offset }
    : getEndPosition(slots);
}
