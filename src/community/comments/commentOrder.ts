import { getMatchedObjKeyStrValue } from '@/core/utils';
import type { CommentOrder } from '@/posts/communityDetailApi';

/** The store holds the label of the chosen order. */
export const COMMENT_SORTING_LIST: Record<CommentOrder, string> = { default: '등록순', like: '좋아요순' };

/** No label is chosen until a post has been opened. */
export const getCommentOrder = (label: string) =>
  (getMatchedObjKeyStrValue(COMMENT_SORTING_LIST, label) ?? 'like') as CommentOrder;
