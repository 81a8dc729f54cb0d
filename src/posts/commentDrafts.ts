import type { FormPicture } from '@/ui/pictures/upload';

import type { SentComment } from './sentComment';
import type { PostId } from './types';

export type CommentDraft = {
  text: string;
  photo: FormPicture;
  /** The comment that is being edited. */
  editedId?: number;
  /** It was sent, but nobody knows whether it has arrived. */
  unconfirmed?: SentComment | null;
};

/** What is being written under each post and in each thread. An edit stands beside the comment begun there. */
export type CommentDrafts = Record<string, CommentDraft>;

export const NO_DRAFT: CommentDraft = { text: '', photo: {} };

/** `rootId` is the root of a thread. */
type DraftPlace = { contentId: PostId; rootId?: PostId };

export const draftKeyOf = ({ contentId, rootId }: DraftPlace, kind: 'new' | 'edit'): string =>
  [Number(contentId), ...(rootId ? [Number(rootId)] : []), kind].join(' ');

/** An edit covers the comment that was begun before it. */
export function getShownDraftKey(drafts: CommentDrafts, place: DraftPlace): string {
  const edit = draftKeyOf(place, 'edit');
  return drafts[edit] ? edit : draftKeyOf(place, 'new');
}
