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

/** The menu of a comment. Its rows depend on who has written the comment. */
export function CommentMenu(props: Props) {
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

  /** Finds the comment in the lists that the screen shows. Returns its text and its photo. */
  function findCommentInStore() {
    const { communityDetail: detail } = getStore().getState();
    const shownLists = mainCommentId
      ? [detail.commentDetailData]
      : [detail.bestCommentData, detail.commentData];
    const comments = shownLists.flatMap(({ infos }) => infos ?? []);
    return findCommentToEdit(comments, commentId);
  }

  /** Puts the comment into the input below the list, where the user can edit it. */
  function startEdit(): void {
    // The user may have begun a new comment. Store its last letters before the edited comment replaces it in the input.
    flushPendingInputs();
    const draftKey = getCommentDraftKey({ contentId, threadId: mainCommentId }, 'edit');
    const { commentDrafts } = getStore().getState().communityDetail;
    const isInInputAlready = commentDrafts[draftKey]?.edited?.id === commentId;
    if (isInInputAlready) return;
    const comment = findCommentInStore();
    if (!comment) return;
    // `edited` is the published comment. It stays the same while the user changes the text and the photo.
    const change = { ...pickCommentContent(comment), edited: comment };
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

  /** Loads the first page of the comments, in the default order. */
  function reloadComments(): void {
    dispatch(handleBestCommentDataLoadAction({ type, id: contentId, isQuiet: true }));
    dispatch(handleCommentDataLoadAction({ type, id: contentId }));
    dispatch(handleCommentSortingSetAction(COMMENT_SORTING_LIST.default));
  }

  /** Calls `block`, which hides the comment or all comments of its author, and reloads the list. */
  function blockAndReload(block: () => void, successText: string): void {
    block();
    Toast.show(successText);
    // The user may have opened another post meanwhile.
    const isPostStillOpen = getStore().getState().communityDetail.commentedPostId === Number(contentId);
    if (isPostStillOpen) reloadComments();
    onBlocked?.();
  }

  /** Says that users can't report or block themselves. For their own comments, they normally see the other menu. */
  function refuseOwnComment(kind: BlockKind): void {
    Toast.show(USER_REPORTS[kind].refusal);
    onBlocked?.();
  }

  /** Reports the comment. */
  function handleBlockCommentPress(): void {
    if (authorId === myUserId) {
      refuseOwnComment('report');
      return;
    }
    // When the server has received the report, the app hides the comment from this user.
    const onDone = () => blockAndReload(() => blockComment(commentId), REPORTED);
    dispatch(reportCommentAction({ type, contentId, commentId, onDone }));
  }

  /** Reports or blocks the author of the comment. */
  function handleBlockUserPress(kind: BlockKind): void {
    if (authorId === myUserId) refuseOwnComment(kind);
    else blockAndReload(() => blockUser(authorId), USER_REPORTS[kind].done);
  }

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
