/** What the server's link parser tells of an address. */
export type LinkPreview = { title?: string; image?: string | null; link?: string };

/** `url` is the address being typed. It is emptied when `data` has come. */
export type LinkEntry = { url?: string; data?: LinkPreview };

/** `imagePath` is the local file until the upload has answered, then the address on the server. */
export type ImageEntry = { imagePath: string; imageId?: number | null };

/** Whole numbers as keys: objects list those in ascending order. */
export type EntriesByKey<Entry> = Record<number, Entry>;

type TextBlock = { type: 'text'; content: string; cursor?: boolean };
export type ImageBlock = { type: 'image'; payload: EntriesByKey<ImageEntry> };
export type LinkBlock = { type: 'link'; payload: EntriesByKey<LinkEntry> };
export type MixedContentBlock = TextBlock | ImageBlock | LinkBlock;

/** A removed block leaves its slot empty, because the inputs and the cursor know blocks by their index. */
export type BlockSlots = (MixedContentBlock | null)[];

export type InsertPosition = { insertItemPos?: number; insertCursorPos?: number };

export const createTextBlock = (content = ''): TextBlock => ({ type: 'text', content });

export const getNumericKeys = (entries: object = {}) => Object.keys(entries).map(Number);

export const getMediaKey = ({ payload }: ImageBlock | LinkBlock) => getNumericKeys(payload)[0]!;

export const isOnServer = (image?: ImageEntry) => !!image?.imagePath?.startsWith('http');

/** Behind the last text. Several photos need the place by its name: appended, the last one would come first. */
export function getEndPosition(slots: BlockSlots): InsertPosition {
  const insertItemPos = slots.findLastIndex((block) => block?.type === 'text');
  const text = slots[insertItemPos];
  return { insertItemPos, insertCursorPos: text?.type === 'text' ? text.content.length : 0 };
}

/** Puts a block at the cursor, or at the end without one. A text block always follows, to type into. */
export function insertBlock(
  slots: BlockSlots,
  block: ImageBlock | LinkBlock,
  { insertItemPos = -1, insertCursorPos = 0 }: InsertPosition,
  cutsText = true,
): void {
  const text = slots[insertItemPos];
  if (text?.type !== 'text') {
    slots.push(block, createTextBlock());
    return;
  }
  const cut = cutsText ? insertCursorPos : text.content.length;
  slots.splice(insertItemPos + 1, 0, block, createTextBlock(text.content.slice(cut)));
  text.content = text.content.slice(0, cut);
}

/** Empties the block's slot, and those of the empty texts that now stand right after another text. */
export function removeBlock(slots: BlockSlots, type: 'image' | 'link', key: number): void {
  let before: MixedContentBlock | undefined;
  for (const [index, block] of slots.entries()) {
    if (!block) continue;
    const isGone =
      block.type === 'text'
        ? block.content === '' && before?.type === 'text'
        : block.type === type && getMediaKey(block) === key;
    if (isGone) slots[index] = null;
    else before = block;
  }
}

/** A posted body has lost its empty texts. The editor needs one after each photo and link. */
export const withTextAfterMedia = (blocks: MixedContentBlock[]): BlockSlots =>
  blocks.flatMap((block, index) =>
    block.type === 'text' || blocks[index + 1]?.type === 'text' ? [block] : [block, createTextBlock()],
  );
