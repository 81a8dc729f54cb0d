import type { SentMark } from '@/core/api/sending';
import type { FormPicture } from '@/ui/pictures/upload';

import { flattenComments } from './postFacts';
import { getSelectedValue } from './postRules';
import type { CommunityComment, IdParam } from './types';

type Content = { text: string; photo: FormPicture };

/** A comment as its readers see it. */
type EditedComment = Content & { id: number };

export type CommentDraft = Content & {
  /** As the edit found it. */
  edited?: EditedComment;
  /** It was sent, but nobody knows whether it has arrived. */
  mayHaveArrived?: SentMark | null;
};

/**
 * What is being written under each post and in each thread, as far as it was typed or attached. An edit stands beside
 * the comment begun there.
 */
export type CommentDrafts = Record<string, Partial<CommentDraft>>;

export const withDraftDefaults = (written?: Partial<CommentDraft>): CommentDraft => ({
  text: '',
  photo: {},
  ...written,
});

export function findComment(comments: CommunityComment[] = [], id: number): EditedComment | undefined {
  if (!flattenComments(comments).some((each) => each.id_comment_info === id)) return undefined;
  const imagePath = getSelectedValue(comments, id, 'image_url');
  const photo = imagePath ? { imagePath, imageId: getSelectedValue(comments, id, 'id_image') || null } : {};
  return { id, text: getSelectedValue(comments, id, 'comment'), photo };
}

export const pickCommentContent = ({ text, photo }: Content): Content => ({ text, photo });

const isSameContent = (one: Partial<Content>, other: Partial<Content>) =>
  one.text === other.text && one.photo?.imagePath === other.photo?.imagePath;

/** An edit that has changed nothing. It ends with its screen, or weeks later a new comment would replace the old one. */
export const isUnchangedEdit = (draft: Partial<CommentDraft> = {}) =>
  !!draft.edited && isSameContent(draft, draft.edited);

/** `rootId` is the root of a thread. */
type DraftPlace = { contentId: IdParam; rootId?: IdParam };

export const getCommentDraftKey = ({ contentId, rootId }: DraftPlace, kind: 'new' | 'edit'): string =>
  [Number(contentId), ...(rootId ? [Number(rootId)] : []), kind].join(' ');

/** An edit covers the comment that was begun before it. */
export function getShownDraftKey(drafts: CommentDrafts, place: DraftPlace): string {
  const edit = getCommentDraftKey(place, 'edit');
  return drafts[edit] ? edit : getCommentDraftKey(place, 'new');
}
