import { useAppSelector } from '@/core/state/store';
import type { PostFormProps } from '@/posts/inputs/FormBottomSpace';
import { getMediaKey, getNumericKeys } from '@/posts/mixedContent';

import { LinkPreviewer } from './LinkPreviewer';
import { MixedTextBlock } from './MixedTextBlock';
import { ImagePreviewer, ImagePreviewerList } from '../photos/ImagePreviewer';

/** The body of a post: a list of texts, links and photos in the order in which the user has added them. */
export function MixedBody({ lastInputRef }: PostFormProps) {
  const slots = useAppSelector(({ community }) => community.inputData.mixedContent);
  const lastSlot = slots.findLastIndex((block) => !!block);

  return slots.map((block, slot) => {
    if (!block) return null;
    if (block.type === 'text') {
      const isBottom = slot === lastSlot;
      const ref = isBottom ? lastInputRef : undefined;
      return <MixedTextBlock key={slot} ref={ref} idx={slot} value={block.content} isBottom={isBottom} />;
    }
    // Don't use the slot of a link or a photo as its React key. A block that is inserted above changes the slot, and a
    // photo with a new React key would fade in again.
    const idx = getMediaKey(block);
    if (block.type === 'link')
      return <LinkPreviewer key={`link ${idx}`} idx={idx} link={block.payload[idx] ?? {}} isNewEditor />;
    const image = block.payload[idx];
    return image && <ImagePreviewer key={`image ${idx}`} idx={idx} image={image} isNewEditor />;
  });
}

/** For forms without a `MixedBody`. Shows all links of the post, and then all photos. */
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
