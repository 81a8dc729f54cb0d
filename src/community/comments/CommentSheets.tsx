import { getStore, useAppDispatch } from '@/core/state/store';
import { useIsRunning } from '@/core/state/takeUnlessRunning';
import { useBlockedComments, useBlockedUsers } from '@/posts/blockLists';
import { pickCommentContent, getCommentDraftKey, findComment } from '@/posts/commentDrafts';
import { deleteCommentAction } from '@/posts/commentWorkers';
import {
  handleBestCommentDataLoadAction,
  handleCommentChangeAction,
  handleCommentDataLoadAction,
  handleCommentSortingSetAction,
} from '@/posts/communityDetailSlice';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import { reportCommentAction } from '@/posts/reactionWorkers';
import { Toast } from '@/ui/overlays/Toast';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';

import { COMMENT_SORTING_LIST } from './commentOrder';
import type { CommentActions } from './useCommentActions';
import { EditSheet } from '../post/EditSheet';
import { REPORTED, ReportSheet, USER_REPORTS, type BlockKind } from '../post/ReportSheet';

type Props = {
  actions: CommentActions;
  /** Runs after a report or a block. */
  onBlocked?: () => void;
};

/** The menu of a comment. The user's own comments have another menu than those of other members. */
export function CommentSheets(props: Props) {
  const { menu, myUserId, contentId } = props.actions;
  const isOwn = menu.authorId === myUserId;
  const isDeleting = useIsRunning(deleteCommentAction, contentId);
  const isReporting = useIsRunning(reportCommentAction, contentId);
  useLoadingOverlay(isDeleting || isReporting, props.actions.overlayTop);
  return (
    <>
      <CommentEditSheet {...props} isShow={menu.isOpen && isOwn} />
      <CommentReportSheet {...props} isShow={menu.isOpen && !isOwn} />
    </>
  );
}

function CommentEditSheet({ actions, isShow }: Props & { isShow: boolean }) {
  const { type, contentId, mainCommentId, order, menu } = actions;
  const { commentId } = menu;
  const dispatch = useAppDispatch();

  function edit(): void {
    // The input is about to show the edited comment. Before that, the last letters of the user's new comment are
    // stored.
    flushPendingInputs();
    const detail = getStore().getState().communityDetail;
    const draftKey = getCommentDraftKey({ contentId, rootId: mainCommentId }, 'edit');
    const isEditedAlready = detail.commentDrafts[draftKey]?.edited?.id === commentId;
    if (isEditedAlready) return;
    // Includes the best comments, because the current page of comments may not contain them.
    const pages = mainCommentId ? [detail.commentDetailData] : [detail.bestCommentData, detail.commentData];
    const edited = findComment(
      pages.flatMap(({ infos }) => infos ?? []),
      commentId,
    );
    if (edited)
      dispatch(handleCommentChangeAction({ draftKey, change: { ...pickCommentContent(edited), edited } }));
  }

  const deleteComment = () =>
    dispatch(deleteCommentAction({ type, contentId, order, commentId, mainCommentId }));

  return <EditSheet isShow={isShow} handleClose={actions.closeMenu} onEdit={edit} onDelete={deleteComment} />;
}

function CommentReportSheet({ actions, isShow, onBlocked }: Props & { isShow: boolean }) {
  const { type, contentId, myUserId, menu } = actions;
  const { commentId, authorId } = menu;
  const dispatch = useAppDispatch();
  const [, blockComment] = useBlockedComments();
  const [, blockUser] = useBlockedUsers();

  /** Loads the comments without the blocked ones, and starts with the first page in the default order. */
  function reloadComments(): void {
    dispatch(handleBestCommentDataLoadAction({ type, id: contentId, isQuiet: true }));
    dispatch(handleCommentDataLoadAction({ type, id: contentId }));
    dispatch(handleCommentSortingSetAction(COMMENT_SORTING_LIST.default));
  }

  /**
   * Calls `block`, which blocks the comment or its author, and reloads the comments. If it is the user's own comment, a
   * toast says that this is not possible.
   */
  function blockAndReload(block: () => void, successText: string, kind: BlockKind): void {
    if (authorId === myUserId) {
      Toast.show(USER_REPORTS[kind].refusal);
    } else {
      block();
      Toast.show(successText);
      // The user may have opened another post meanwhile.
      const isPostStillOpen = getStore().getState().communityDetail.commentedPostId === Number(contentId);
      if (isPostStillOpen) reloadComments();
    }
    onBlocked?.();
  }

  function handleBlockCommentPress(): void {
    const onDone = () => blockAndReload(() => blockComment(commentId), REPORTED, 'report');
    if (authorId === myUserId) onDone();
    else dispatch(reportCommentAction({ type, contentId, commentId, onDone }));
  }

  const handleBlockUserPress = (kind: BlockKind) =>
    blockAndReload(() => blockUser(authorId), USER_REPORTS[kind].done, kind);

  return (
    <ReportSheet
      isShow={isShow}
      contentLabel="댓글 신고"
      handleClose={actions.closeMenu}
      onReportContent={handleBlockCommentPress}
      onBlockUser={handleBlockUserPress}
    />
  );
}
