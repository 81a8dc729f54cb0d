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
import { useLoadingOverlay } from '@/ui/overlays/screenLoading';

import { CommentComposer } from './CommentComposer';
import { CommentList, COMMENTS_FAILED } from './CommentList';
import { CommentSheets } from './CommentSheets';
import { showAuthorOnlyNotice } from './stockInquiry';
import { useCommentActions } from './useCommentActions';
import { useShownPost, useShownThread } from '../post/useShownPost';

/** One comment with its replies. Another comment on the same screen starts afresh. */
export default function CommentDetailScreen() {
  const { type, contentId, commentId } = useRouteParams<'CommentDetail'>();
  return <CommentDetailView key={`${type} ${contentId} ${commentId}`} />;
}

function useThread(forumId: number | undefined) {
  const dispatch = useAppDispatch();
  const { type, contentId, commentId } = useRouteParams<'CommentDetail'>();
  const thread = useShownThread(commentId);
  const isFetching = useAppSelector((state) => state.communityDetail.isCommentDetailDataFetching);
  const load = () => dispatch(handleCommentDetailDataLoadAction({ type, id: contentId, commentId }));

  const reportVisit = useEffectEvent(() => {
    const topic = COMMUNITY_TOPIC_EVENT_NAME[Number(type)];
    sendLogEvent(
      { braze: 'view_comment_detail' },
      { braze: { contentId: Number(contentId), topic, forumId } },
    );
  });
  useEffect(() => reportVisit(), []);

  const ownsThread = useOwnsSharedState('openThread');
  const open = useEffectEvent(() => {
    // The answer for a thread that has closed may have come since.
    dispatch(handleCommentDetailDataResetAction());
    load();
  });
  // Before the first paint, where a thread that was not requested yet would look like a failed one.
  useLayoutEffect(() => {
    if (!ownsThread) return undefined;
    open();
    return () => void dispatch(handleCommentDetailDataResetAction());
  }, [dispatch, ownsThread]);

  useLoadingOverlay(isFetching && !thread);
  return { thread, hasFailed: !isFetching && !thread, load };
}

function CommentDetailView() {
  const { type, contentId, commentId, contentUserId: author } = useRouteParams<'CommentDetail'>();
  const navigation = useScreenNavigation<'CommentDetail'>();
  // Absent when the thread was opened without its post.
  const { post } = useShownPost(contentId);
  const { thread, hasFailed, load } = useThread(post?.forum?.id);
  const actions = useCommentActions({ type, contentId, mainCommentId: commentId });
  const { myUserId } = actions;
  const contentUserId = author ?? post?.id_user;
  const commentInputRef = useRef<TextInputInstance>(null);

  function handleReplyPress(): void {
    const reply = { communityType: type, myUserId, contentUserId, ref: commentInputRef };
    if (checkIsCommentPrevented(reply)) showAuthorOnlyNotice();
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
          handleReplyPress={handleReplyPress}
          handleCommentLikePress={actions.likeComment}
          handleMoreButtonClick={actions.handleMoreButtonClick}
        />
      </KeyboardAvoider>

      <CommentSheets actions={actions} onBlocked={() => navigation.isFocused() && navigateGoBack()} />
    </>
  );
}
