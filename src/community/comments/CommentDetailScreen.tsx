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
import { CommentMenu } from './CommentMenu';
import { showAuthorOnlyNotice } from './stockInquiry';
import { useCommentActions } from './useCommentActions';
import { useShownPost, useShownThread } from '../post/useShownPost';

/** The screen of one comment with its replies. */
export default function CommentDetailScreen() {
  const { type, contentId, commentId } = useRouteParams<'CommentDetail'>();
  // A link can show another comment in the open screen. The `key` then resets the state.
  return <CommentDetailView key={`${type} ${contentId} ${commentId}`} />;
}

/** Loads the thread of this screen: a comment and its replies. */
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

  // Two threads can be open above each other, but the store has room for one. So this screen reloads its thread when
  // the user returns from the other one.
  const wasFocusedLast = useOwnsSharedState('openThread');
  const resetAndLoad = useEffectEvent(() => {
    // The store may still have another thread, which was received after its screen was closed.
    dispatch(handleCommentDetailDataResetAction());
    load();
  });
  // This is a layout effect because it has to start the load before the screen is painted. Otherwise the user would
  // briefly see the error message for a failed load.
  useLayoutEffect(() => {
    if (!wasFocusedLast) return undefined;
    resetAndLoad();
    return () => void dispatch(handleCommentDetailDataResetAction());
  }, [dispatch, wasFocusedLast]);

  useLoadingOverlay(isFetching && !thread);
  return { thread, hasFailed: !isFetching && !thread, load };
}

function CommentDetailView() {
  const { type, contentId, commentId, contentUserId: postAuthorId } = useRouteParams<'CommentDetail'>();
  const navigation = useScreenNavigation<'CommentDetail'>();
  // Undefined if the user has opened the thread without its post, for example from the list of own comments.
  const { post } = useShownPost(contentId);
  const { thread, hasFailed, load } = useLoadThread(post?.forum?.id);
  const actions = useCommentActions({ type, contentId, mainCommentId: commentId });
  const { myUserId } = actions;
  const contentUserId = postAuthorId ?? post?.id_user;
  const commentInputRef = useRef<TextInputInstance>(null);

  function startReply(): void {
    // If the user may comment, this also focuses the input in `ref`.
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

      <CommentMenu actions={actions} onBlocked={leaveAfterBlock} />
    </>
  );
}
