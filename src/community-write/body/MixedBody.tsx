import { useAppSelector } from '@/core/state/store';
import type { PostFormProps } from '@/posts/inputs/FormBottomSpace';
import { getMediaKey, getNumericKeys } from '@/posts/mixedContent';

import { LinkPreviewer } from './LinkPreviewer';
import { MixedTextBlock } from './MixedTextBlock';
import { ImagePreviewer, ImagePreviewerList } from '../photos/ImagePreviewer';

/** The body of a post in the editor: text inputs, with links and photos between them. */
export function MixedBody({ lastInputRef }: PostFormProps) {
  const blocks = useAppSelector(({ community }) => community.inputData.mixedContent);
  const lastIndex = blocks.findLastIndex((block) => !!block);

  return blocks.map((block, index) => {
    const isRemoved = !block;
    if (isRemoved) return null;
    if (block.type === 'text') {
      const isBottom = index === lastIndex;
      const ref = isBottom ? lastInputRef : undefined;
      return <MixedTextBlock key={index} ref={ref} idx={index} value={block.content} isBottom={isBottom} />;
    }
    // Use the fixed ID of the link or photo as the React key. With the index, a photo would fade in again whenever the
    // user inserts something above it.
    const id = getMediaKey(block);
    if (block.type === 'link')
      return <LinkPreviewer key={`link ${id}`} idx={id} link={block.payload[id] ?? {}} isNewEditor />;
    const image = block.payload[id];
    return image && <ImagePreviewer key={`image ${id}`} idx={id} image={image} isNewEditor />;
  });
}

/** Shows all links of the post, and then all photos. For forms whose texts are not mixed with links and photos. */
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
