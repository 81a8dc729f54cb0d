import { getMatchedObjKeyStrValue } from '@/core/utils';
import type { CommentOrder } from '@/posts/communityDetailApi';

/**
 * The orders of comments, and the texts that users see for them. The store's `commentSorting` is one of these texts.
 */
export const COMMENT_SORTING_LIST: Record<CommentOrder, string> = { default: '등록순', like: '좋아요순' };

/** Returns the order that has this text. The text is empty until a post is opened: the order is `like` then. */
export const getCommentOrder = (label: string) =>
  (getMatchedObjKeyStrValue(COMMENT_SORTING_LIST, label) ?? 'like') as CommentOrder;
