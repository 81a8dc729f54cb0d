import { useAppSelector } from '@/core/state/store';
import type { PostFormProps } from '@/posts/inputs/FormBottomSpace';
import { getMediaKey, getNumericKeys } from '@/posts/mixedContent';

import { LinkPreviewer } from './LinkPreviewer';
import { MixedTextBlock } from './MixedTextBlock';
import { ImagePreviewer, ImagePreviewerList } from '../photos/ImagePreviewer';

/**
 * The body of a post in the editor: a list of text inputs, links and photos. The list in the store has a slot for each
 * of them. The slot is null if the user has removed its link or photo.
 */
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
    // The slot number is no good React key for a link or a photo. It changes when the user inserts something above, and
    // with a new React key, a photo would fade in again. So the key of the link or photo in the store is used.
    const idx = getMediaKey(block);
    if (block.type === 'link')
      return <LinkPreviewer key={`link ${idx}`} idx={idx} link={block.payload[idx] ?? {}} isNewEditor />;
    const image = block.payload[idx];
    return image && <ImagePreviewer key={`image ${idx}`} idx={idx} image={image} isNewEditor />;
  });
}

/** Shows all links of the post, and then all photos. For forms that don't show them between the texts of the post. */
export function LinksAndPhotos() {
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
