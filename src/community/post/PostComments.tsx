import { useEffect, useState } from 'react';

import { pushOnce } from '@/core/navigation/navigation';
import { COMMENT_DETAIL } from '@/core/navigation/routeNames';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import {
  handleBestCommentDataLoadAction,
  handleCommentDataLoadAction,
  handleCommentSortingSetAction,
} from '@/posts/communityDetailSlice';
import { getBoardKind } from '@/posts/postFacts';
import { LoadFailure } from '@/ui/layout/LoadFailure';

import { sendPostEvent } from './postEvents';
import { useMemberGate } from './useRequireLogin';
import { useShownList, type ShownPost } from './useShownPost';
import { BestCommentList } from '../comments/BestCommentList';
import type { CommentHandlers } from '../comments/CommentItem';
import { CommentList, COMMENTS_FAILED } from '../comments/CommentList';
import { getCommentOrder } from '../comments/commentOrder';
import { CommentSortBar } from '../comments/CommentSortBar';
import type { CommentActions } from '../comments/useCommentActions';

/** The best comments stand above the others. Coming later, they would push them away. */
const BEST_COMMENTS_WAIT = 1000;

/** Whether to go on waiting for the best comments, which may take longer than anybody wants to wait for the others. */
function useBriefWait(isMissing: boolean): boolean {
  const [isOver, setIsOver] = useState(false);
  useEffect(() => {
    if (!isMissing) return undefined;
    const timer = setTimeout(() => setIsOver(true), BEST_COMMENTS_WAIT);
    return () => clearTimeout(timer);
  }, [isMissing]);
  return isMissing && !isOver;
}

type Props = { post: ShownPost; actions: CommentActions; scrollToTop: () => void };

/** The best comments and one page of all comments, under their post. */
export function PostComments({ post, actions, scrollToTop }: Props) {
  const { type, contentId, likeComment, handleMoreButtonClick } = actions;
  const dispatch = useAppDispatch();
  const admit = useMemberGate();
  const myUserId = useAppSelector((state) => state.auth.userId);
  const sorting = useAppSelector((state) => state.communityDetail.commentSorting);
  const { list, hasFailed } = useShownList('commentData', contentId);
  const { list: bestCommentData, hasFailed: isBestMissing } = useShownList('bestCommentData', contentId);
  const isWaiting = useBriefWait(!!list && !bestCommentData && !isBestMissing);
  const commentData = isWaiting ? undefined : list;
  const board = getBoardKind(post);

  const handleCommentLikePress: CommentHandlers['handleCommentLikePress'] = (...comment) => {
    if (admit()) likeComment(...comment);
    sendPostEvent('commentLike', board);
  };

  function handleCommentDetailClick(commentId: number): void {
    // Another thread may have led to this post, which has to stay below.
    if (admit()) pushOnce(COMMENT_DETAIL, { type, contentId, commentId });
    sendPostEvent('commentDetail', board);
  }

  function handleCommentPageMove(pageNum: number): void {
    dispatch(handleCommentDataLoadAction({ type, id: contentId, pageNum, order: getCommentOrder(sorting) }));
    scrollToTop();
  }

  function handleSortingSelect(label: string): void {
    if (label === sorting) return;
    dispatch(handleCommentSortingSetAction(label));
    dispatch(handleCommentDataLoadAction({ type, id: contentId, order: getCommentOrder(label) }));
  }

  function retry(): void {
    const lost = { type, id: contentId };
    dispatch(handleCommentDataLoadAction({ ...lost, order: getCommentOrder(sorting) }));
    if (!bestCommentData) dispatch(handleBestCommentDataLoadAction(lost));
  }

  const rows = {
    myUserId,
    contentUserId: post.id_user,
    handleCommentLikePress,
    handleCommentDetailClick,
    handleMoreButtonClick,
  };
  return (
    <>
      {bestCommentData && <BestCommentList {...rows} commentData={bestCommentData} />}
      {!!commentData?.infos?.length && (
        <CommentSortBar sorting={sorting} handleSortingSelect={handleSortingSelect} />
      )}
      {hasFailed && <LoadFailure text={COMMENTS_FAILED} onRetry={retry} />}
      <CommentList {...rows} commentData={commentData} handleCommentPageMove={handleCommentPageMove} />
    </>
  );
}
