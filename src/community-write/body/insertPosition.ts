import { Keyboard } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { getPositionAfterLastText, type InsertPosition } from '@/posts/mixedContent';

import { readPostInProgress } from '../rules/postInProgress';

/**
 * Returns where a new link or photo is inserted: at the cursor, or at the end of the post if no text is focused. Call
 * this after a tap on the toolbar.
 */
export function readInsertPosition(): InsertPosition {
  // In most browsers, the tap on the toolbar has taken the focus away from the text. Do the same in the others.
  if (isWeb) Keyboard.dismiss();

  // Despite their names, the fields with `Prev` contain the current cursor. The fields without `Prev` contain the
  // cursor before its last change. In a browser, that change was the loss of the focus.
  const post = readPostInProgress();
  const [blockIndex, textOffset] = isWeb
    ? [post.mixedContentCursor, post.mixedContentInputSelectionPos]
    : [post.mixedContentCursorPrev, post.mixedContentInputSelectionPosPrev];

  const blocks = post.inputData.mixedContent;
  const isCursorInText = blocks[blockIndex]?.type === 'text';
  return isCursorInText
    ? { insertItemPos: blockIndex, insertCursorPos: textOffset }
    : getPositionAfterLastText(blocks);
}
