import { useAppDispatch } from '@/core/state/store';
import { handleMixedContentCursorSetAction } from '@/posts/editorSlice';
import { MODERATION_HINT } from '@/posts/inputs/TextAreaInput';
import { keyOf, keysOf } from '@/posts/mixedContent';

import { LinkPreviewer } from './LinkPreviewer';
import { MixedTextBlock } from './MixedTextBlock';
import { ImagePreviewer, ImagePreviewerList } from '../photos/ImagePreviewer';
import type { FormProps } from '../screen/useWriteForm';

/** Texts, links and photos in the order that their writer gave them. */
export function MixedBody(form: FormProps) {
  const dispatch = useAppDispatch();
  const slots = form.inputData.mixedContent;
  const lastSlot = slots.findLastIndex((block) => block);

  return slots.map((block, slot) => {
    if (!block) return null;
    if (block.type === 'text') {
      return (
        <MixedTextBlock
          key={slot}
          idx={slot}
          title="내용"
          placeholder={MODERATION_HINT}
          target={`mixedContent|${slot}|text`}
          value={block.content}
          isBottom={slot === lastSlot}
          handleChange={form.handleInputValueChange}
          handleFocus={(report) => dispatch(handleMixedContentCursorSetAction(report))}
        />
      );
    }
    // Not keyed by their slot: an insertion above must not make a photo fade in anew.
    const idx = keyOf(block);
    if (block.type === 'link')
      return (
        <LinkPreviewer key={`link ${idx}`} {...form} idx={idx} link={block.payload[idx] ?? {}} isNewEditor />
      );
    const image = block.payload[idx];
    return (
      image && (
        <ImagePreviewer
          key={`image ${idx}`}
          idx={idx}
          image={image}
          handleImageDataClose={form.handleImageDataClose}
          isNewEditor
        />
      )
    );
  });
}

/** For the forms without such a body: all links, then all photos. */
export const Attachments = (form: FormProps) => (
  <>
    {keysOf(form.linkPreviewerData).map((idx) => (
      <LinkPreviewer key={idx} {...form} idx={idx} link={form.linkPreviewerData[idx]!} />
    ))}
    <ImagePreviewerList imageData={form.imageData} handleImageDataClose={form.handleImageDataClose} />
  </>
);
