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
  // If a link shows another comment on the open screen, the new `key` resets the screen's state.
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

  // The store has room for one thread. If the user opens another thread above this screen and comes back,
  // `wasFocusedLast` becomes true again, and the screen reloads its own thread.
  const wasFocusedLast = useOwnsSharedState('openThread');
  const resetAndLoad = useEffectEvent(() => {
    // Another thread may be in the store, if it was received after the user had closed its screen.
    dispatch(handleCommentDetailDataResetAction());
    load();
  });
  // A layout effect starts the load before the screen is painted. With a normal effect, the screen would briefly show
  // that the load has failed.
  useLayoutEffect(() => {
    if (!wasFocusedLast) return undefined;
    resetAndLoad();
    return () => void dispatch(handleCommentDetailDataResetAction());
  }, [dispatch, wasFocusedLast]);

  useLoadingOverlay(isFetching && !thread);
  return { thread, hasFailed: !isFetching && !thread, load };
}

/** The comment and its replies, with the input for a new reply below them. */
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
    // If the user may comment, this function focuses the input.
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
