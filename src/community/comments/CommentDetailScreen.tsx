import { useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { type TextInputInstance } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { COMMUNITY_TOPIC_EVENT_NAME } from '@/core/config/constants';
import { navigateGoBack } from '@/core/navigation/navigation';
import { useOwnsSharedState } from '@/core/navigation/useOwnsSharedState';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import {
  handleCommentDetailDataLoadAction,
  handleCommentDetailDataResetAction,
} from '@/posts/communityDetailSlice';
import { checkIsCommentPrevented } from '@/posts/postRules';
import { KeyboardAvoider } from '@/ui/keyboard/KeyboardAvoider';
import { LoadFailure } from '@/ui/layout/LoadFailure';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';

import { CommentComposer } from './CommentComposer';
import { CommentList, COMMENTS_FAILED } from './CommentList';
import { CommentSheets } from './CommentSheets';
import { showAuthorOnlyNotice } from './stockInquiry';
import { useCommentActions } from './useCommentActions';
import { useShownPost, useShownThread } from '../post/useShownPost';

/** The screen of one comment with its replies. If the open screen gets another comment, the `key` resets its state. */
export default function CommentDetailScreen() {
  const { type, contentId, commentId } = useRouteParams<'CommentDetail'>();
  return <CommentDetailView key={`${type} ${contentId} ${commentId}`} />;
}

/**
 * Loads the comment and its replies. Several threads can be open above each other, but the store has room for one. So
 * this loads the thread again when the user returns to it from another thread.
 */
function useLoadThread(forumId: number | undefined) {
  const dispatch = useAppDispatch();
  const { type, contentId, commentId } = useRouteParams<'CommentDetail'>();
  const thread = useShownThread(commentId);
  const isFetching = useAppSelector((state) => state.communityDetail.isCommentDetailDataFetching);
  const load = () => dispatch(handleCommentDetailDataLoadAction({ type, id: contentId, commentId }));

  const logView = useEffectEvent(() => {
    const topic = COMMUNITY_TOPIC_EVENT_NAME[Number(type)];
    sendLogEvent(
      { braze: 'view_comment_detail' },
      { braze: { contentId: Number(contentId), topic, forumId } },
    );
  });
  useEffect(() => logView(), []);

  const ownsThread = useOwnsSharedState('openThread');
  const resetAndLoad = useEffectEvent(() => {
    // The store may still have another thread, if that thread's screen was closed before the server's answer arrived.
    dispatch(handleCommentDetailDataResetAction());
    load();
  });
  // Until the load begins, `hasFailed` is true. A layout effect starts the load before the screen is painted, so that
  // the user doesn't briefly see an error message.
  useLayoutEffect(() => {
    if (!ownsThread) return undefined;
    resetAndLoad();
    return () => void dispatch(handleCommentDetailDataResetAction());
  }, [dispatch, ownsThread]);

  useLoadingOverlay(isFetching && !thread);
  return { thread, hasFailed: !isFetching && !thread, load };
}

function CommentDetailView() {
  const { type, contentId, commentId, contentUserId: authorId } = useRouteParams<'CommentDetail'>();
  const navigation = useScreenNavigation<'CommentDetail'>();
  // The post is undefined if the user has opened the thread directly, for example from the list of own comments.
  const { post } = useShownPost(contentId);
  const { thread, hasFailed, load } = useLoadThread(post?.forum?.id);
  const actions = useCommentActions({ type, contentId, mainCommentId: commentId });
  const { myUserId } = actions;
  const contentUserId = authorId ?? post?.id_user;
  const commentInputRef = useRef<TextInputInstance>(null);

  /** Focuses the input for the reply. If the user can't reply, shows the reason. */
  function startReply(): void {
    // `checkIsCommentPrevented` also focuses the input.
    const isPrevented = checkIsCommentPrevented({
      communityType: type,
      myUserId,
      contentUserId,
      ref: commentInputRef,
    });
    if (isPrevented) showAuthorOnlyNotice();
  }

  function leaveAfterBlock(): void {
    if (navigation.isFocused()) navigateGoBack();
  }

  const composer = (
    <CommentComposer
      actions={actions}
      forum={post?.forum}
      contentUserId={contentUserId}
      commentInputRef={commentInputRef}
    />
  );
  return (
    <>
      <KeyboardAvoider bar={composer}>
        {hasFailed && <LoadFailure text={COMMENTS_FAILED} onRetry={load} />}
        {thread?.infos?.length === 0 && <LoadFailure text="삭제된 댓글입니다." />}
        <CommentList
          commentData={thread}
          myUserId={myUserId}
          contentUserId={contentUserId}
          handleReplyPress={startReply}
          handleCommentLikePress={actions.toggleLike}
          handleMoreButtonClick={actions.handleMoreButtonClick}
        />
      </KeyboardAvoider>

      <CommentSheets actions={actions} onBlocked={leaveAfterBlock} />
    </>
  );
}
