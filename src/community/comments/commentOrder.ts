import { getMatchedObjKeyStrValue } from '@/core/utils';
import type { CommentOrder } from '@/posts/communityDetailApi';

/** The text that users see for each order of comments. The store's `commentSorting` is one of these texts. */
export const COMMENT_SORTING_LIST: Record<CommentOrder, string> = { default: '등록순', like: '좋아요순' };

/** Returns the order with this text. Before a post is opened, the text is empty, and the order is `like`. */
export const getCommentOrder = (label: string) =>
  (getMatchedObjKeyStrValue(COMMENT_SORTING_LIST, label) ?? 'like') as CommentOrder;
