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
import { useLoadingOverlay } from '@/ui/overlays/screenLoading';
import { Toast } from '@/ui/overlays/Toast';

import { COMMENT_SORTING_LIST } from './commentOrder';
import type { CommentActions } from './useCommentActions';
import { EditSheet } from '../post/EditSheet';
import { REPORTED, ReportSheet, USER_REPORTS, type BlockKind } from '../post/ReportSheet';

type Props = {
  actions: CommentActions;
  /** Runs after a report or a block. */
  onBlocked?: () => void;
};

/** What the more button of a comment opens. */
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
    // The field turns to the edit: the last syllables belong to what was begun before.
    flushPendingInputs();
    const detail = getStore().getState().communityDetail;
    const draftKey = getCommentDraftKey({ contentId, rootId: mainCommentId }, 'edit');
    if (detail.commentDrafts[draftKey]?.edited?.id === commentId) return;
    // A best comment may belong to another page than the loaded one.
    const pages = mainCommentId ? [detail.commentDetailData] : [detail.bestCommentData, detail.commentData];
    const edited = findComment(
      pages.flatMap(({ infos }) => infos ?? []),
      commentId,
    );
    if (edited)
      dispatch(handleCommentChangeAction({ draftKey, change: { ...pickCommentContent(edited), edited } }));
  }

  const remove = () => dispatch(deleteCommentAction({ type, contentId, order, commentId, mainCommentId }));

  return <EditSheet isShow={isShow} handleClose={actions.closeMenu} onEdit={edit} onDelete={remove} />;
}

function CommentReportSheet({ actions, isShow, onBlocked }: Props & { isShow: boolean }) {
  const { type, contentId, myUserId, menu } = actions;
  const { commentId, authorId } = menu;
  const dispatch = useAppDispatch();
  const [, blockComment] = useBlockedComments();
  const [, blockUser] = useBlockedUsers();

  /** The first page in the default order comes without what was blocked. */
  function hide(block: () => void, notice: string, kind: BlockKind): void {
    if (authorId === myUserId) {
      Toast.show(USER_REPORTS[kind].refusal);
    } else {
      block();
      Toast.show(notice);
      // Another post may be open by now.
      if (getStore().getState().communityDetail.commentedPostId === Number(contentId)) {
        dispatch(handleBestCommentDataLoadAction({ type, id: contentId, isQuiet: true }));
        dispatch(handleCommentDataLoadAction({ type, id: contentId }));
        dispatch(handleCommentSortingSetAction(COMMENT_SORTING_LIST.default));
      }
    }
    onBlocked?.();
  }

  function handleBlockCommentPress(): void {
    const onDone = () => hide(() => blockComment(commentId), REPORTED, 'report');
    if (authorId === myUserId) onDone();
    else dispatch(reportCommentAction({ type, contentId, commentId, onDone }));
  }

  const handleBlockUserPress = (kind: BlockKind) =>
    hide(() => blockUser(authorId), USER_REPORTS[kind].done, kind);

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
