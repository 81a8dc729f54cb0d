import { useState } from 'react';

import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { likeCommentAction } from '@/posts/reactionWorkers';
import type { IdParam, YesNo } from '@/posts/types';
import { SCREEN_HEADER_HEIGHT } from '@/ui/headers/HeaderStyles';
import { Toast } from '@/ui/overlays/Toast';

import { getCommentOrder } from './commentOrder';
import { useRequireLogin } from '../post/useRequireLogin';

/** The post of the screen. Take these values from the route, because the store may have another post. */
type CommentedPost = {
  type: IdParam;
  contentId: IdParam;
  /** Set only on a thread's screen: the comment that the replies answer. */
  mainCommentId?: IdParam;
};

type Menu = { commentId: number; authorId: number; isOpen: boolean };

/** Returns what the comment list, the menu of a comment and the comment input of one screen share. */
export function useCommentActions({ type, contentId, mainCommentId }: CommentedPost) {
  const dispatch = useAppDispatch();
  const requireLogin = useRequireLogin();
  const myUserId = useAppSelector((state) => state.auth.userId);
  const order = useAppSelector((state) => getCommentOrder(state.communityDetail.commentSorting));
  const [menu, setMenu] = useState<Menu>({ commentId: 0, authorId: 0, isOpen: false });

  /** Likes a comment, or withdraws the like if `likeYn` is "Y". */
  function toggleLike(commentId: number, likeYn: YesNo, authorId: number): void {
    if (authorId === myUserId) {
      Toast.show('본인 댓글에는 좋아요를 할 수 없습니다.');
      return;
    }
    const body = { is_like: likeYn === 'Y' ? 'N' : 'Y' } as const;
    dispatch(likeCommentAction({ order, type, contentId, mainCommentId, commentId, body }));
  }

  /** Opens the menu of a comment. For a guest, opens the login instead. */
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
    toggleLike,
    handleMoreButtonClick,
    // The height above the loading overlay that stays free for the header, so that the user can still go back. On a
    // thread's screen, the overlay never covers the header.
    overlayTop: mainCommentId ? 0 : SCREEN_HEADER_HEIGHT,
    // Keep the IDs, because a dialog that was opened from the menu still needs them.
    closeMenu: () => setMenu((closing) => ({ ...closing, isOpen: false })),
  };
}

export type CommentActions = ReturnType<typeof useCommentActions>;
