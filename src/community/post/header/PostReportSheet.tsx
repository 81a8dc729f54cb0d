import { useUpdateBlockUser } from '@/accounts/userQueries';
import { COMMUNITY_TOPIC_EVENT_NAME } from '@/core/config/constants';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { getStore, useAppDispatch } from '@/core/state/store';
import { useIsRunning } from '@/core/state/takeUnlessRunning';
import { useBlockedPosts, useBlockedUsers } from '@/posts/blockLists';
import { SERVER_ERROR_TEXT } from '@/posts/commentRequests';
import { postChangeAction } from '@/posts/postChange';
import { reportPostAction } from '@/posts/reactionWorkers';
import { SCREEN_HEADER_HEIGHT } from '@/ui/headers/HeaderStyles';
import { Popup } from '@/ui/overlays/Popup';
import { createRefusalMessage } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { useSending } from '@/ui/overlays/useSending';

import { resetToCommunity, useLeavePost } from '../leavePost';
import { REPORTED, ReportSheet, USER_REPORTS, type BlockKind } from '../ReportSheet';
import type { ShownPost } from '../useShownPost';

type Props = {
  post: ShownPost;
  isShow: boolean;
  /** True if the user runs the cafe that the post is in. A report by this user hides the post for everybody at once. */
  contentBlindAuthority: boolean;
  handleClose: () => void;
};

/** The menu of another member's post. */
export function PostReportSheet({ post, isShow, contentBlindAuthority, handleClose }: Props) {
  const dispatch = useAppDispatch();
  const navigation = useScreenNavigation<'CommunityDetail'>();
  const leavePost = useLeavePost();
  const [, blockPost] = useBlockedPosts();
  const [, blockUser] = useBlockedUsers();
  const blockOnServer = useUpdateBlockUser(post.id_user);
  const { type } = useRouteParams<'CommunityDetail'>();
  const topicTab = COMMUNITY_TOPIC_EVENT_NAME[Number(type)] ?? 'all';

  /** False if the user has left during a request, or if a push notification has opened another post in this screen. */
  function isPostStillOpen(): boolean {
    const { commentedPostId } = getStore().getState().communityDetail;
    return navigation.isFocused() && commentedPostId === post.id_contents;
  }

  const isReporting = useIsRunning(reportPostAction, post.id_contents);

  /** Reports the post to the server, and then hides it from this user. */
  function reportPost(): void {
    const hidePostAndLeave = () => {
      blockPost(post.id_contents);
      dispatch(postChangeAction({ deletedId: post.id_contents }));
      Toast.show(REPORTED);
      if (isPostStillOpen()) leavePost(topicTab);
    };
    dispatch(reportPostAction({ type: post.type, id: post.id_contents, onDone: hidePostAndLeave }));
  }

  const { isSending, send: blockAuthor } = useSending(async (kind: BlockKind) => {
    await blockOnServer();
    blockUser(post.id_user);
    Toast.show(USER_REPORTS[kind].done);
    if (!isPostStillOpen()) {
      // Refetches the lists on other screens. They may contain posts of the blocked author.
      dispatch(postChangeAction({}));
      return;
    }
    if (navigation.canGoBack()) resetToCommunity({ tabType: 'all', isBlock: true });
    else resetToCommunity({ tabType: topicTab });
  }, createRefusalMessage(SERVER_ERROR_TEXT));
  // While a report is sent, the overlay leaves the header free, so that the user can still go back.
  useLoadingOverlay(isReporting, SCREEN_HEADER_HEIGHT);
  useLoadingOverlay(isSending);

  /** Asks the owner of the cafe to confirm the report, because it hides the post for everybody. */
  const confirmReportByCafeOwner = () =>
    Popup.show({
      title: '게시글 신고 및 숨김',
      description: '게시물을 신고하시겠습니까?\n관리자가 신고한 게시물은 커뮤니티에서 바로\n숨김처리 됩니다.',
      leftButtonTitle: '취소',
      rightButtonTitle: '신고하기',
      rightButtonPressed: reportPost,
    });

  return (
    <ReportSheet
      isShow={isShow}
      hasRedRows
      contentLabel={contentBlindAuthority ? '콘텐츠 신고 및 숨김' : '콘텐츠 신고'}
      handleClose={handleClose}
      openContentReportDialog={contentBlindAuthority ? confirmReportByCafeOwner : undefined}
      onReportContent={reportPost}
      onBlockUser={blockAuthor}
    />
  );
}
