import type { Mark } from '@/core/api/sending';
import type { FormPicture } from '@/ui/pictures/upload';

import type { PostId } from './types';

type Content = { text: string; photo: FormPicture };

export type CommentDraft = Content & {
  /** The comment that is being edited, as its readers see it. */
  edited?: Content & { id: number };
  /** It was sent, but nobody knows whether it has arrived. */
  mayHaveArrived?: Mark | null;
};

/**
 * What is being written under each post and in each thread, as far as it was typed or attached. An edit stands beside
 * the comment begun there.
 */
export type CommentDrafts = Record<string, Partial<CommentDraft>>;

export const readDraft = (written?: Partial<CommentDraft>): CommentDraft => ({
  text: '',
  photo: {},
  ...written,
});

/** An edit that has changed nothing. It ends with its screen, or weeks later a new comment would replace the old one. */
export const isIdleEdit = ({ edited, text, photo }: Partial<CommentDraft> = {}) =>
  !!edited && text === edited.text && photo?.imagePath === edited.photo.imagePath;

/** `rootId` is the root of a thread. */
type DraftPlace = { contentId: PostId; rootId?: PostId };

export const draftKeyOf = ({ contentId, rootId }: DraftPlace, kind: 'new' | 'edit'): string =>
  [Number(contentId), ...(rootId ? [Number(rootId)] : []), kind].join(' ');

/** An edit covers the comment that was begun before it. */
export function getShownDraftKey(drafts: CommentDrafts, place: DraftPlace): string {
  const edit = draftKeyOf(place, 'edit');
  return drafts[edit] ? edit : draftKeyOf(place, 'new');
}
