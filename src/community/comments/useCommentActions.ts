import { useState } from 'react';

import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { likeCommentAction } from '@/posts/reactionWorkers';
import type { IdParam, YesNo } from '@/posts/types';
import { SCREEN_HEADER_HEIGHT } from '@/ui/headers/HeaderStyles';
import { Toast } from '@/ui/overlays/Toast';

import { getCommentOrder } from './commentOrder';
import { useRequireLogin } from '../post/useRequireLogin';

/** Always the route's post: the store may hold another. `mainCommentId` is the root of an open thread. */
type CommentedPost = { type: IdParam; contentId: IdParam; mainCommentId?: IdParam };

type Menu = { commentId: number; authorId: number; isOpen: boolean };

/** What the list, the sheets and the composer of one screen share. Typing changes nothing in it. */
export function useCommentActions({ type, contentId, mainCommentId }: CommentedPost) {
  const dispatch = useAppDispatch();
  const requireLogin = useRequireLogin();
  const myUserId = useAppSelector((state) => state.auth.userId);
  const order = useAppSelector((state) => getCommentOrder(state.communityDetail.commentSorting));
  const [menu, setMenu] = useState<Menu>({ commentId: 0, authorId: 0, isOpen: false });

  function likeComment(commentId: number, likeYn: YesNo, authorId: number): void {
    if (authorId === myUserId) {
      Toast.show('본인 댓글에는 좋아요를 할 수 없습니다.');
      return;
    }
    const body = { is_like: likeYn === 'Y' ? 'N' : 'Y' } as const;
    dispatch(likeCommentAction({ order, type, contentId, mainCommentId, commentId, body }));
  }

  function handleMoreButtonClick(commentId: number, authorId: number): void {
    if (requireLogin()) setMenu({ commentId, authorId, isOpen: true });
  }

  return {
    type,
    contentId,
    mainCommentId,
    order,
    myUserId,
    menu,
    likeComment,
    handleMoreButtonClick,
    /** The way back stays open. That of a thread is outside of its screen. */
    overlayTop: mainCommentId ? 0 : SCREEN_HEADER_HEIGHT,
    closeMenu: () => setMenu((open) => ({ ...open, isOpen: false })),
  };
}

export type CommentActions = ReturnType<typeof useCommentActions>;
