import { getStore, useAppDispatch } from '@/core/state/store';
import { useIsRunning } from '@/core/state/takeUnlessRunning';
import { useBlockedComments, useBlockedUsers } from '@/posts/blockLists';
import { pickCommentContent, getCommentDraftKey, findCommentToEdit } from '@/posts/commentDrafts';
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
import { EditDeleteSheet } from '../post/EditDeleteSheet';
import { REPORTED, ReportSheet, USER_REPORTS, type BlockKind } from '../post/ReportSheet';

type Props = {
  actions: CommentActions;
  /** Runs after a report or a block. */
  onBlocked?: () => void;
};

/** The menu of a comment. The user can edit or delete an own comment, and report a comment of another member. */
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

/** The menu of the user's own comment. */
function CommentEditSheet({ actions, isShow }: Props & { isShow: boolean }) {
  const { type, contentId, mainCommentId, order, menu } = actions;
  const { commentId } = menu;
  const dispatch = useAppDispatch();

  /** Returns the comment from the store. It can be a best comment that is not on the current page of comments. */
  function findCommentInStore() {
    const { communityDetail: detail } = getStore().getState();
    const pages = mainCommentId ? [detail.commentDetailData] : [detail.bestCommentData, detail.commentData];
    const comments = pages.flatMap(({ infos }) => infos ?? []);
    return findCommentToEdit(comments, commentId);
  }

  /** Puts the comment into the input below the list, where the user can edit it. */
  function startEdit(): void {
    // The input may contain a new comment, whose last letters are not stored yet. Store them first.
    flushPendingInputs();
    const draftKey = getCommentDraftKey({ contentId, threadId: mainCommentId }, 'edit');
    const { commentDrafts } = getStore().getState().communityDetail;
    const isEditedAlready = commentDrafts[draftKey]?.edited?.id === commentId;
    if (isEditedAlready) return;
    const edited = findCommentInStore();
    if (!edited) return;
    const change = { ...pickCommentContent(edited), edited };
    dispatch(handleCommentChangeAction({ draftKey, change }));
  }

  const deleteComment = () =>
    dispatch(deleteCommentAction({ type, contentId, order, commentId, mainCommentId }));

  return (
    <EditDeleteSheet
      isShow={isShow}
      handleClose={actions.closeMenu}
      onEdit={startEdit}
      onDelete={deleteComment}
    />
  );
}

/** The menu of another member's comment. The user can report the comment, and report or block its author. */
function CommentReportSheet({ actions, isShow, onBlocked }: Props & { isShow: boolean }) {
  const { type, contentId, myUserId, menu } = actions;
  const { commentId, authorId } = menu;
  const dispatch = useAppDispatch();
  const [, blockComment] = useBlockedComments();
  const [, blockUser] = useBlockedUsers();

  /** Reloads the comments after a block. The list then starts with the first page in the default order. */
  function reloadComments(): void {
    dispatch(handleBestCommentDataLoadAction({ type, id: contentId, isQuiet: true }));
    dispatch(handleCommentDataLoadAction({ type, id: contentId }));
    dispatch(handleCommentSortingSetAction(COMMENT_SORTING_LIST.default));
  }

  /**
   * Calls `block`, which hides the comment or all comments of its author, and then reloads the comments. Users can't
   * block themselves: for an own comment, this only shows a toast.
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
