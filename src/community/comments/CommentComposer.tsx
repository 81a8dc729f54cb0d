import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState, type RefObject } from 'react';
import type { TextInput } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { COMMUNITY_TOPIC_EVENT_NAME } from '@/core/config/constants';
import { getStore, useAppDispatch, useAppSelector } from '@/core/state/store';
import {
  handleCommentEditSubmitRequestAction,
  handleCommentImageUploadAction,
  handleCommentSubmitRequestAction,
} from '@/posts/communityDetailSlice';
import { isPhotoUploading, PHOTO_FIELD, SUSPENDED } from '@/posts/communityDetailState';
import { FORUM_STATUS } from '@/posts/forums';
import { StoragePermissionPopup } from '@/posts/inputs/StoragePermissionPopup';
import { checkIsCommentPrevented } from '@/posts/postRules';
import { showSuspensionNotice } from '@/posts/showSuspensionNotice';
import type { PostForum } from '@/posts/types';
import { CenterModal } from '@/ui/modals/CenterModal';
import { useLoadingOverlay } from '@/ui/overlays/screenLoading';
import { Toast } from '@/ui/overlays/Toast';
import { openImageGallery, type PickedImage } from '@/ui/pictures/imagePicking';

import { CommentInputBar } from './CommentInputBar';
import { CommentTextField } from './CommentTextField';
import type { CommentActions } from './useCommentActions';
import { CommentEditCancelConfirm } from '../post/postDialogs';

function useSuspensionNotice(isFocused: boolean): void {
  const submitError = useAppSelector((state) => state.communityDetail.commentSubmitErrorData);
  const editError = useAppSelector((state) => state.communityDetail.commentEditSubmitErrorData);
  useEffect(() => {
    const refusal = [submitError, editError].find((error) => error?.error_code === SUSPENDED);
    if (!isFocused || !refusal) return;
    showSuspensionNotice(refusal);
  }, [isFocused, submitError, editError]);
}

type Props = {
  actions: CommentActions;
  forum?: PostForum;
  contentUserId?: number;
  commentInputRef?: RefObject<TextInput | null>;
  /** Runs a moment after a new comment was taken. */
  scrollToEnd?: () => void;
  onSubmit?: () => void;
};

/** Writes and edits the comments of a post or a thread. Only it reads the draft, so typing renders no list. */
export function CommentComposer({
  actions,
  forum,
  contentUserId,
  commentInputRef,
  scrollToEnd,
  onSubmit,
}: Props) {
  const { type, contentId, mainCommentId, order, myUserId, editedId, draft } = actions;
  const { target } = draft;
  const dispatch = useAppDispatch();
  const isFocused = useIsFocused();
  const comment = useAppSelector((state) => state.communityDetail[target]);
  const photo = useAppSelector((state) => state.communityDetail[PHOTO_FIELD[target]]);
  const isEditing = useAppSelector((state) => state.communityDetail.isCommentEditing) && isFocused;
  const isSending = useAppSelector(
    ({ communityDetail: detail }) => detail.isCommentSubmitRequesting || detail.isCommentEditSubmitRequesting,
  );
  const [dialog, setDialog] = useState<'cancelEdit' | 'permission'>();
  const closeDialog = () => setDialog(undefined);
  useLoadingOverlay(isSending && isFocused);
  useSuspensionNotice(isFocused);

  function handleCommentSubmit(text: string): void {
    const id_comment_info = isEditing ? editedId : mainCommentId;
    const body = {
      comment: text,
      ...(photo.imageId && { id_image: photo.imageId }),
      ...(id_comment_info && { id_comment_info }),
    };
    const write = { type, contentId, commentId: mainCommentId, order, body };
    if (isEditing) dispatch(handleCommentEditSubmitRequestAction(write));
    else dispatch(handleCommentSubmitRequestAction({ ...write, scrollToEnd }));

    const topic = COMMUNITY_TOPIC_EVENT_NAME[Number(type)];
    sendLogEvent(
      { braze: 'comment_write' },
      { braze: { created: new Date().toISOString(), topic, contentId, forumId: forum?.id } },
    );
    onSubmit?.();
  }

  function handleCommentImagePress(): void {
    if (photo.imagePath) {
      Toast.show('사진은 1장만 첨부 가능합니다.');
      return;
    }
    // The photo may have been removed, and another one taken, while it was being reduced.
    const isShown = (picked: PickedImage) =>
      'imagePath' in picked &&
      getStore().getState().communityDetail[PHOTO_FIELD[target]].imagePath === picked.imagePath;
    openImageGallery({
      target,
      topicType: Number(type),
      handleImageDataSet: ({ imagePath }) => dispatch(draft.setPhoto({ imagePath })),
      handleImageUpload: (upload) =>
        isShown(upload) && dispatch(handleCommentImageUploadAction({ ...upload, target })),
      handleImageFail: (picked) => isShown(picked) && actions.removePhoto(),
      handlePermissionPress: () => setDialog('permission'),
    });
  }

  function cancelEdit(): void {
    closeDialog();
    actions.discardEdit();
  }

  return (
    <>
      <CommentInputBar
        isRestricted={checkIsCommentPrevented({ communityType: type, myUserId, contentUserId })}
        isForumClosed={forum?.forum_state === FORUM_STATUS.INACTIVE_COMPLETE}
        isCommentEditing={isEditing}
        imagePath={photo.imagePath}
        handleCommentImagePress={handleCommentImagePress}
        handleCommentImageDataReset={actions.removePhoto}
        handleCommentEditCancelPress={() => setDialog('cancelEdit')}
      >
        <CommentTextField
          ref={commentInputRef}
          comment={comment}
          isFocused={isFocused}
          editedId={isEditing ? editedId : undefined}
          isSending={isSending}
          hasPhoto={!!photo.imagePath}
          isUploading={isPhotoUploading(photo)}
          handleCommentChange={(text) => dispatch(draft.setText(text))}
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
