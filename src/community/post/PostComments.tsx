/*
 * Shows the comment area of a post from two separately loaded lists, the best comments and one
 * page of all comments. Both come from `useListBelowPost` by content id, and changes of page or
 * sorting go out as dispatched load actions, whose results return through the same hooks. The
 * sorting label lives in the store, and each load of all comments turns it into a server order
 * with `getCommentOrder`.
 */
import { useEffect, useState } from 'react';

import { pushUnlessFocused } from '@/core/navigation/navigation';
import { COMMENT_DETAIL } from '@/core/navigation/routeNames';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import {
  handleBestCommentDataLoadAction,
  handleCommentDataLoadAction,
  handleCommentSortingSetAction,
} from '@/posts/communityDetailSlice';
import { getBoardKind } from '@/posts/postFacts';
import { LoadFailure } from '@/ui/layout/LoadFailure';

import { logPostTap } from './postEvents';
import { useRequireLogin } from './useRequireLogin';
import { useListBelowPost, type ShownPost } from './useShownPost';
import { BestCommentList } from '../comments/BestCommentList';
import type { CommentHandlers } from '../comments/CommentItem';
import { CommentList, COMMENTS_FAILED } from '../comments/CommentList';
import { getCommentOrder } from '../comments/commentOrder';
import { CommentSortBar } from '../comments/CommentSortBar';
import type { CommentActions } from '../comments/useCommentActions';

const MAX_WAIT_MS = 1000;

/**
 * Returns true while the list of all comments must wait for the best comments, at most for a second. The best comments
 * are shown above this list, and would move it down if they appeared later.
 */
function useMustWaitForBestComments(areOnlyBestCommentsMissing: boolean): boolean {
  // This is not reset, so the wait happens at most once in the life of the component: after a
  // timeout, later gaps in the best comments no longer hide the list.
  const [hasTimedOut, setHasTimedOut] = useState(false);
  useEffect(() => {
    // The clock starts only when the full list is there and the best comments are not. If they
    // arrive after 300 ms, the cleanup cancels the timer and `hasTimedOut` stays false.
    if (!areOnlyBestCommentsMissing) return undefined;
    const timer = setTimeout(() => setHasTimedOut(true), MAX_WAIT_MS);
    return () => clearTimeout(timer);
  }, [areOnlyBestCommentsMissing]);
  return areOnlyBestCommentsMissing && !hasTimedOut;
}

type Props = { post: ShownPost; actions: CommentActions; scrollToTop: () => void };

/** The comments below a post: first the best ones, then one page of all comments. */
export function PostComments({ post, actions, scrollToTop }: Props) {
  const { type, contentId, toggleLike, handleMoreButtonClick } = actions;
  const dispatch = useAppDispatch();
  const requireLogin = useRequireLogin();
  const myUserId = useAppSelector((state) => state.auth.userId);
  const sorting = useAppSelector((state) => state.communityDetail.commentSorting);
  const { list, hasFailed } = useListBelowPost('commentData', contentId);
  const { list: bestCommentData, hasFailed: haveBestCommentsFailed } = useListBelowPost(
    'bestCommentData',
    contentId,
  );
  // A failed load of the best comments ends the wait at once. While waiting, `commentData` is
  // undefined, which also hides the sort bar.
  const isWaiting = useMustWaitForBestComments(!!list && !bestCommentData && !haveBestCommentsFailed);
  const commentData = isWaiting ? undefined : list;
  const board = getBoardKind(post);

  // The tap is logged even if `requireLogin` returns false, so the log counts taps and not likes.
  const handleCommentLikePress: CommentHandlers['handleCommentLikePress'] = (...comment) => {
    if (requireLogin()) toggleLike(...comment);
    logPostTap('commentLike', board);
  };

  function handleCommentDetailClick(commentId: number): void {
    // If another thread is open below this post, `navigate` would go back to that screen and close this post.
    if (requireLogin()) pushUnlessFocused(COMMENT_DETAIL, { type, contentId, commentId });
    logPostTap('commentDetail', board);
  }

  function handleCommentPageMove(pageNum: number): void {
    dispatch(handleCommentDataLoadAction({ type, id: contentId, pageNum, order: getCommentOrder(sorting) }));
    scrollToTop();
  }

  // The load uses `label`, because `sorting` still holds the previous choice in this render. No
  // page number is passed, as a page of the old order means nothing in the new one. Selecting the
  // current label again loads nothing.
  function handleSortingSelect(label: string): void {
    if (label === sorting) return;
    dispatch(handleCommentSortingSetAction(label));
    dispatch(handleCommentDataLoadAction({ type, id: contentId, order: getCommentOrder(label) }));
  }

  // The best comments are requested again only if they are missing too, so a list that is already
  // on screen is not reloaded.
  function reloadFailedComments(): void {
    const postKey = { type, id: contentId };
    dispatch(handleCommentDataLoadAction({ ...postKey, order: getCommentOrder(sorting) }));
    if (!bestCommentData) dispatch(handleBestCommentDataLoadAction(postKey));
  }

  const commentProps = {
    myUserId,
    contentUserId: post.id_user,
    handleCommentLikePress,
    handleCommentDetailClick,
    handleMoreButtonClick,
  };
  return (
    <>
      {bestCommentData && <BestCommentList {...commentProps} commentData={bestCommentData} />}
      {!!commentData?.infos?.length && (
        <CommentSortBar sorting={sorting} handleSortingSelect={handleSortingSelect} />
      )}
      {hasFailed && <LoadFailure text={COMMENTS_FAILED} onRetry={reloadFailedComments} />}
      <CommentList
        {...commentProps}
        commentData={commentData}
        handleCommentPageMove={handleCommentPageMove}
      />
    </>
  );
}
