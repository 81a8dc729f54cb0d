import { useEffect, useEffectEvent, useLayoutEffect, useState, type RefObject } from 'react';
import { Keyboard, type TextInputInstance } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { COMMUNITY_TOPIC_EVENT_NAME } from '@/core/config/constants';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore, useAppDispatch, useAppSelector } from '@/core/state/store';
import { useIsRunning } from '@/core/state/takeUnlessRunning';
import {
  getShownDraftKey,
  isUnchangedEdit,
  withDraftDefaults,
  type CommentDraft,
} from '@/posts/commentDrafts';
import { updateCommentAction, uploadCommentPhotoAction, publishCommentAction } from '@/posts/commentWorkers';
import { handleCommentChangeAction, handleCommentDraftClearAction } from '@/posts/communityDetailSlice';
import { SUSPENDED_ERROR_CODE } from '@/posts/communityDetailState';
import { FORUM_STATUS } from '@/posts/forums';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import { StoragePermissionPopup } from '@/posts/inputs/StoragePermissionPopup';
import { checkIsCommentPrevented } from '@/posts/postRules';
import { showSuspensionNotice } from '@/posts/showSuspensionNotice';
import type { PostForum } from '@/posts/types';
import { useSaveDraftBeforeLoss } from '@/posts/useSaveDraftBeforeLoss';
import { CenterModal } from '@/ui/modals/CenterModal';
import { Toast } from '@/ui/overlays/Toast';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { openImageGallery } from '@/ui/pictures/imagePicking';
import { isUploading } from '@/ui/pictures/upload';

import { CommentInputBar } from './CommentInputBar';
import { CommentTextField } from './CommentTextField';
import type { CommentActions } from './useCommentActions';
import { CommentEditCancelConfirm } from '../post/postDialogs';
import { useRequireLogin } from '../post/useRequireLogin';

/**
 * If the server refuses a comment because the member is suspended, this shows a notice that explains the suspension.
 */
function useSuspensionNotice(isFocused: boolean): void {
  const submitError = useAppSelector((state) => state.communityDetail.commentSubmitErrorData);
  const editError = useAppSelector((state) => state.communityDetail.commentEditSubmitErrorData);
  useEffect(() => {
    const refusal = [submitError, editError].find((error) => error?.error_code === SUSPENDED_ERROR_CODE);
    if (!isFocused || !refusal) return;
    showSuspensionNotice(refusal);
  }, [isFocused, submitError, editError]);
}

type Props = {
  actions: CommentActions;
  forum?: PostForum;
  contentUserId?: number;
  commentInputRef?: RefObject<TextInputInstance | null>;
  /** Runs a moment after the server has accepted a new comment. */
  scrollToEnd?: () => void;
  onSubmit?: () => void;
};

/**
 * The input for new and edited comments of a post or a thread. The typed text is a draft in the store. Only this
 * component reads the draft, so that the list of comments doesn't render again while the user types.
 */
export function CommentComposer({
  actions,
  forum,
  contentUserId,
  commentInputRef,
  scrollToEnd,
  onSubmit,
}: Props) {
  const { type, contentId, mainCommentId, order, myUserId } = actions;
  const dispatch = useAppDispatch();
  const isFocused = useIsScreenFocused();
  const isLoggedIn = useIsLoggedIn();
  const requireLogin = useRequireLogin();
  const draftKey = useAppSelector(({ communityDetail }) =>
    getShownDraftKey(communityDetail.commentDrafts, { contentId, threadId: mainCommentId }),
  );
  const storedDraft = useAppSelector(({ communityDetail }) => communityDetail.commentDrafts[draftKey]);
  // After a logout, the store still has the member's draft. A guest must not see it. But a guest must see a photo that
  // he or she has attached: it is uploaded after the login, and `isUploading` is true until then.
  const isVisible = isLoggedIn || isUploading(storedDraft?.photo);
  const draft = withDraftDefaults(isVisible ? storedDraft : undefined);
  const { photo, edited } = draft;
  const submitAction = edited ? updateCommentAction : publishCommentAction;
  const isSending = useIsRunning(submitAction, draftKey);
  const [dialog, setDialog] = useState<'cancelEdit' | 'permission'>();
  const closeDialog = () => setDialog(undefined);
  useLoadingOverlay(isSending, actions.overlayTop);
  useSuspensionNotice(isFocused);

  const readStoredDraft = () => getStore().getState().communityDetail.commentDrafts[draftKey];
  const changeDraft = (key: string, change: Partial<CommentDraft>) =>
    dispatch(handleCommentChangeAction({ draftKey: key, change }));

  // When the screen closes, the draft stays in the store for the next visit. Only an edit without changes is deleted.
  const cleanUpDraft = useEffectEvent(() => {
    flushPendingInputs();
    if (isUnchangedEdit(readStoredDraft())) dispatch(handleCommentDraftClearAction(draftKey));
  });
  useLayoutEffect(() => () => cleanUpDraft(), []);
  useSaveDraftBeforeLoss(flushPendingInputs);

  function logCommentSubmit(): void {
    const topic = COMMUNITY_TOPIC_EVENT_NAME[Number(type)];
    sendLogEvent(
      { braze: 'comment_write' },
      { braze: { created: new Date().toISOString(), topic, contentId, forumId: forum?.id } },
    );
  }

  /** Sends the new or edited comment. */
  function handleCommentSubmit(): void {
    // `draft` may lack the last letters: `CommentTextField` has just stored them, and this component has not rendered
    // since. So read the text from the store.
    const { text } = withDraftDefaults(readStoredDraft());
    // The comment that is edited, or the comment that is answered. Undefined for a new comment on the post.
    const id_comment_info = edited?.id ?? mainCommentId;
    const body = {
      comment: text,
      ...(photo.imageId && { id_image: photo.imageId }),
      ...(id_comment_info && { id_comment_info }),
    };
    const comment = { type, contentId, commentId: mainCommentId, order, body };
    dispatch(submitAction(edited ? comment : { ...comment, scrollToEnd }));
    Keyboard.dismiss();
    logCommentSubmit();
    onSubmit?.();
  }

  /** Lets the user attach a photo to the comment. The photo is uploaded at once, before the comment is sent. */
  function handleCommentImagePress(): void {
    if (photo.imagePath) {
      Toast.show('사진은 1장만 첨부 가능합니다.');
      return;
    }
    let imagePath = '';
    // The user can remove or replace the photo while the app is still preparing it for the upload.
    const isStillAttached = () => readStoredDraft()?.photo?.imagePath === imagePath;
    openImageGallery({
      target: draftKey,
      topicType: Number(type),
      handleImageDataSet: (picked) => {
        imagePath = picked.imagePath ?? '';
        changeDraft(draftKey, { photo: { imagePath } });
      },
      handleImageUpload: (upload) => {
        dispatch(uploadCommentPhotoAction({ ...upload, target: draftKey, imagePath }));
        // Opens the login for a guest. The photo is then uploaded after the login.
        requireLogin();
      },
      handleImageFail: () => {
        if (isStillAttached()) changeDraft(draftKey, { photo: {} });
      },
      handlePermissionPress: () => setDialog('permission'),
    });
  }

  function cancelEdit(): void {
    closeDialog();
    dispatch(handleCommentDraftClearAction(draftKey));
  }

  return (
    <>
      <CommentInputBar
        isRestricted={checkIsCommentPrevented({ communityType: type, myUserId, contentUserId })}
        isForumClosed={forum?.forum_state === FORUM_STATUS.INACTIVE_COMPLETE}
        isCommentEditing={edited !== undefined}
        imagePath={photo.imagePath}
        handleCommentImagePress={handleCommentImagePress}
        handleCommentImageDataReset={() => changeDraft(draftKey, { photo: {} })}
        handleCommentEditCancelPress={() => setDialog('cancelEdit')}
      >
        <CommentTextField
          ref={commentInputRef}
          draftKey={draftKey}
          draft={draft}
          isSending={isSending}
          handleCommentChange={(key, text) => changeDraft(key, { text })}
          handleCommentSubmit={handleCommentSubmit}
        />
      </CommentInputBar>
      <CenterModal isShow={dialog === 'cancelEdit'} handleClose={closeDialog}>
        <CommentEditCancelConfirm handleClose={closeDialog} handleCancel={cancelEdit} />
      </CenterModal>
      <CenterModal isShow={dialog === 'permission'} handleClose={closeDialog}>
        <StoragePermissionPopup handleLeftPress={closeDialog} />
      </CenterModal>
    </>
  );
}
