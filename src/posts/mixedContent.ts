// The body of a post is a list of blocks: texts, with photos and links between them. The editor shows a text block
// after each photo and link, so that the user can write there.

/** The title and picture that the server has found at a web address. */
export type LinkPreview = { title?: string; image?: string | null; link?: string };

/** `url` is the address that the user types. It becomes empty when its preview, `data`, is loaded. */
export type LinkEntry = { url?: string; data?: LinkPreview };

/** `imagePath` is the file on the device until the photo is uploaded, and then its address on the server. */
export type ImageEntry = { imagePath: string; imageId?: number | null };

/** The photos or links of a post. Their keys are numbers, which JavaScript always lists in ascending order. */
export type EntriesByKey<Entry> = Record<number, Entry>;

type TextBlock = { type: 'text'; content: string; cursor?: boolean };
export type ImageBlock = { type: 'image'; payload: EntriesByKey<ImageEntry> };
export type LinkBlock = { type: 'link'; payload: EntriesByKey<LinkEntry> };
export type MixedContentBlock = TextBlock | ImageBlock | LinkBlock;

/** The blocks in the editor. A removed block becomes null, so that the other blocks keep their indexes. */
export type BlockSlots = (MixedContentBlock | null)[];

/** `insertItemPos` is the index of a text block, `insertCursorPos` an offset in its text. */
export type InsertPosition = { insertItemPos?: number; insertCursorPos?: number };

export const createTextBlock = (content = ''): TextBlock => ({ type: 'text', content });

export const getNumericKeys = (entries: object = {}) => Object.keys(entries).map(Number);

export const getMediaKey = ({ payload }: ImageBlock | LinkBlock) => getNumericKeys(payload)[0]!;

export const isOnServer = (image?: ImageEntry) => !!image?.imagePath?.startsWith('http');

/**
 * Returns the end of the last text. If you insert several photos at this position, begin with the last photo, because
 * each photo appears before those that were inserted earlier.
 */
export function getPositionAfterLastText(slots: BlockSlots): InsertPosition {
  const insertItemPos = slots.findLastIndex((block) => block?.type === 'text');
  const text = slots[insertItemPos];
  return { insertItemPos, insertCursorPos: text?.type === 'text' ? text.content.length : 0 };
}

/**
 * Inserts a photo or a link into the text at the position: "ab" becomes "a", photo, "b". With `cutsText` false, the
 * photo or link follows the whole text: "ab", photo, "".
 */
export function insertBlock(
  slots: BlockSlots,
  block: ImageBlock | LinkBlock,
  { insertItemPos = -1, insertCursorPos = 0 }: InsertPosition,
  cutsText = true,
): void {
  const text = slots[insertItemPos];
  // There is no text at the position, so append the photo or link.
  if (text?.type !== 'text') {
    slots.push(block, createTextBlock());
    return;
  }
  const splitAt = cutsText ? insertCursorPos : text.content.length;
  slots.splice(insertItemPos + 1, 0, block, createTextBlock(text.content.slice(splitAt)));
  text.content = text.content.slice(0, splitAt);
}

/** Removes a photo or a link. Then also removes each empty text that directly follows another text. */
export function removeBlock(slots: BlockSlots, type: 'image' | 'link', key: number): void {
  let previousBlock: MixedContentBlock | undefined;
  for (const [index, block] of slots.entries()) {
    if (!block) continue;
    const isTarget = block.type !== 'text' && block.type === type && getMediaKey(block) === key;
    const isEmptyTextAfterText =
      block.type === 'text' && block.content === '' && previousBlock?.type === 'text';
    // Leave an empty slot, so that the other blocks keep their indexes.
    if (isTarget || isEmptyTextAfterText) slots[index] = null;
    else previousBlock = block;
  }
}

/** Adds an empty text after each photo and link that no text follows, so that the user can write there. */
export const addMissingTextBlocks = (blocks: MixedContentBlock[]): BlockSlots =>
  blocks.flatMap((block, index) => {
    const isTextMissing = block.type !== 'text' && blocks[index + 1]?.type !== 'text';
    return isTextMissing ? [block, createTextBlock()] : [block];
  });
