import { useAppSelector } from '@/core/state/store';
import type { PostFormProps } from '@/posts/inputs/FormBottomSpace';
import { getMediaKey, getNumericKeys } from '@/posts/mixedContent';

import { LinkPreviewer } from './LinkPreviewer';
import { MixedTextBlock } from './MixedTextBlock';
import { ImagePreviewer, ImagePreviewerList } from '../photos/ImagePreviewer';

/** Texts, links and photos in the order that their writer gave them. */
export function MixedBody({ lastInputRef: lastText }: PostFormProps) {
  const slots = useAppSelector(({ community }) => community.inputData.mixedContent);
  const lastSlot = slots.findLastIndex((block) => block);

  return slots.map((block, slot) => {
    if (!block) return null;
    if (block.type === 'text') {
      const isBottom = slot === lastSlot;
      const ref = isBottom ? lastText : undefined;
      return <MixedTextBlock key={slot} ref={ref} idx={slot} value={block.content} isBottom={isBottom} />;
    }
    // Not keyed by their slot: an insertion above must not make a photo fade in anew.
    const idx = getMediaKey(block);
    if (block.type === 'link')
      return <LinkPreviewer key={`link ${idx}`} idx={idx} link={block.payload[idx] ?? {}} isNewEditor />;
    const image = block.payload[idx];
    return image && <ImagePreviewer key={`image ${idx}`} idx={idx} image={image} isNewEditor />;
  });
}

/** For the forms without such a body: all links, then all photos. */
export function Attachments() {
  const links = useAppSelector(({ community }) => community.linkPreviewerData);
  return (
    <>
      {getNumericKeys(links).map((idx) => (
        <LinkPreviewer key={idx} idx={idx} link={links[idx]!} />
      ))}
      <ImagePreviewerList />
    </>
  );
}
