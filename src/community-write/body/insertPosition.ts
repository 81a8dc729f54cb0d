import { Keyboard } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { getEndPosition, type InsertPosition } from '@/posts/mixedContent';

import { readPostInProgress } from '../rules/postInProgress';

/**
 * Where a link or a photo goes. In a browser a press on the toolbar takes the focus out of the text, so there it
 * is the place of one cursor event earlier. Some phone browsers leave the focus where it is, unless told.
 */
export function readInsertPosition(): InsertPosition {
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
