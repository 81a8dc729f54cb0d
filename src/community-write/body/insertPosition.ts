import { Keyboard } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { getPositionAfterLastText, type InsertPosition } from '@/posts/mixedContent';

import { readPostInProgress } from '../rules/postInProgress';

/**
 * Call this after a tap on the toolbar. Returns where the new link or photo is inserted: at the cursor, or at the end
 * of the post if there is no cursor.
 */
export function readInsertPosition(): InsertPosition {
  // In most browsers, a tap on the toolbar takes the focus from the text. This does the same in the other browsers.
  if (isWeb) Keyboard.dismiss();

  // The names in the store are misleading: the fields with `Prev` contain the current cursor.
  const post = readPostInProgress();
  const currentCursor = [post.mixedContentCursorPrev, post.mixedContentInputSelectionPosPrev] as const;
  const previousCursor = [post.mixedContentCursor, post.mixedContentInputSelectionPos] as const;
  // In a browser, the text has just lost the focus, and the cursor with it. So use the previous cursor.
  const [blockIndex, textOffset] = isWeb ? previousCursor : currentCursor;

  const blocks = post.inputData.mixedContent;
  const isCursorInText = blocks[blockIndex]?.type === 'text';
  return isCursorInText
    ? { insertItemPos: blockIndex, insertCursorPos: textOffset }
    : getPositionAfterLastText(blocks);
}
