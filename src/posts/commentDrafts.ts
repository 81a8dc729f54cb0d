import type { SentMark } from '@/core/api/sending';
import type { FormPicture } from '@/ui/pictures/upload';

import { flattenComments } from './postFacts';
import { getSelectedValue } from './postRules';
import type { CommunityComment, IdParam } from './types';

type CommentContent = { text: string; photo: FormPicture };

/** A published comment that is being edited. */
type EditedComment = CommentContent & { id: number };

export type CommentDraft = CommentContent & {
  /** For an edit: the comment as it was when the edit began. */
  edited?: EditedComment;
  /** Set if the comment was sent, but no answer came. The server may have received it or not. */
  mayHaveArrived?: SentMark | null;
};

/**
 * The unsent comments by their keys from `getCommentDraftKey`. Each post and each thread has room for one new comment
 * and one edit. A field is missing until the user types or attaches something.
 */
export type CommentDrafts = Record<string, Partial<CommentDraft>>;

export const withDraftDefaults = (draft?: Partial<CommentDraft>): CommentDraft => ({
  text: '',
  photo: {},
  ...draft,
});

/** Returns the text and the photo of the comment or reply that the user wants to edit. */
export function findCommentToEdit(comments: CommunityComment[] = [], id: number): EditedComment | undefined {
  if (!flattenComments(comments).some((comment) => comment.id_comment_info === id)) return undefined;
  const imagePath = getSelectedValue(comments, id, 'image_url');
  const photo = imagePath ? { imagePath, imageId: getSelectedValue(comments, id, 'id_image') || null } : {};
  return { id, text: getSelectedValue(comments, id, 'comment'), photo };
}

export const pickCommentContent = ({ text, photo }: CommentContent): CommentContent => ({ text, photo });

const hasSameContent = (draft: Partial<CommentContent>, comment: CommentContent) =>
  draft.text === comment.text && draft.photo?.imagePath === comment.photo?.imagePath;

/**
 * True if the user has begun to edit a comment, but has changed nothing. Such a draft must not be restored later: the
 * user could take it for a new comment, and overwrite the old one.
 */
export const isUnchangedEdit = (draft: Partial<CommentDraft> = {}) =>
  !!draft.edited && hasSameContent(draft, draft.edited);

/** The post under which a comment is written. `threadId` is the first comment of the thread, if a thread is open. */
type DraftPlace = { contentId: IdParam; threadId?: IdParam };

/** Returns a key such as "1130 new" for a comment under a post, and "1130 7 edit" for an edit in a thread. */
export const getCommentDraftKey = ({ contentId, threadId }: DraftPlace, kind: 'new' | 'edit'): string =>
  [Number(contentId), ...(threadId ? [Number(threadId)] : []), kind].join(' ');

/** Returns the key of the draft that the input shows: the edit if there is one, or else the new comment. */
export function getShownDraftKey(drafts: CommentDrafts, place: DraftPlace): string {
  const editKey = getCommentDraftKey(place, 'edit');
  return drafts[editKey] ? editKey : getCommentDraftKey(place, 'new');
}
