import type { CommentOrder } from '@/posts/communityDetailApi';

export const COMMENT_SORTING_LIST = ['등록순', '좋아요순'] as const;

export const getCommentOrder = (sorting: string): CommentOrder =>
  sorting === COMMENT_SORTING_LIST[0] ? 'default' : 'like';
