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

/** Shows a notice if the server refuses a comment because the member is suspended. */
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
  /** Scrolls to the new comment. Runs a moment after the server has accepted it. */
  scrollToEnd?: () => void;
  onSubmit?: () => void;
};

/** The input below a post or a thread, for new and edited comments. The typed text is a draft in the store. */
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
  // Only this component reads the draft. If the whole screen did, the list would render again at each letter.
  const storedDraft = useAppSelector(({ communityDetail }) => communityDetail.commentDrafts[draftKey]);
  // A guest only sees a draft with a photo that waits for the login. Other drafts are from a member who has logged out.
  const isPhotoWaitingForUpload = isUploading(storedDraft?.photo);
  const isVisible = isLoggedIn || isPhotoWaitingForUpload;
  const draft = withDraftDefaults(isVisible ? storedDraft : undefined);
  const { photo, edited } = draft;
  const isSending = useIsRunning(edited ? updateCommentAction : publishCommentAction, draftKey);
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

  function handleCommentSubmit(): void {
    // Read the text from the store, because `draft` doesn't contain the last letters until the next render.
    const { text } = withDraftDefaults(readStoredDraft());
    // The ID of the edited comment or, for a new reply, of the comment that it answers. Undefined for other comments.
    const id_comment_info = edited?.id ?? mainCommentId;
    const body = {
      comment: text,
      ...(photo.imageId && { id_image: photo.imageId }),
      ...(id_comment_info && { id_comment_info }),
    };
    const comment = { type, contentId, commentId: mainCommentId, order, body };
    dispatch(edited ? updateCommentAction(comment) : publishCommentAction({ ...comment, scrollToEnd }));
    Keyboard.dismiss();
    logCommentSubmit();
    onSubmit?.();
  }

  /** Lets the user attach a photo. It is uploaded at once, not only when the comment is sent. */
  function handleCommentImagePress(): void {
    if (photo.imagePath) {
      Toast.show('사진은 1장만 첨부 가능합니다.');
      return;
    }
    let pickedPath = '';
    openImageGallery({
      target: draftKey,
      topicType: Number(type),
      // Runs first, as soon as the user has picked a photo.
      handleImageDataSet: (picked) => {
        pickedPath = picked.imagePath ?? '';
        changeDraft(draftKey, { photo: { imagePath: pickedPath } });
      },
      // Runs when the photo is small enough for the upload.
      handleImageUpload: (upload) => {
        dispatch(uploadCommentPhotoAction({ ...upload, target: draftKey, imagePath: pickedPath }));
        // For a guest, the upload waits until the login.
        requireLogin();
      },
      handleImageFail: () => {
        // The user may have removed or replaced the photo meanwhile.
        const isStillAttached = readStoredDraft()?.photo?.imagePath === pickedPath;
        if (isStillAttached) changeDraft(draftKey, { photo: {} });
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
