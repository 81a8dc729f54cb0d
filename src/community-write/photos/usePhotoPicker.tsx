import { isWeb } from '@/core/config/platformFlags';
import { getStore, useAppDispatch, useAppSelector } from '@/core/state/store';
import { useMountedRef } from '@/core/useMountedRef';
import { handleImageDataSetAction } from '@/posts/editorSlice';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import { StoragePermissionPopup } from '@/posts/inputs/StoragePermissionPopup';
import { getPositionAfterLastText, getNumericKeys } from '@/posts/mixedContent';
import { CenterModal } from '@/ui/modals/CenterModal';
import { openImageGallery, type PickedImage } from '@/ui/pictures/imagePicking';
import { isUploading } from '@/ui/pictures/upload';

import { removePhoto } from '../body/removals';
import { useSheet } from '../fields/useSheet';
import { uploadPhotoAction } from '../postWorkers';

const readEditorState = () => getStore().getState().community;

/**
 * Before the upload, a photo is scaled down. Returns false if the user has removed the photo or closed the editor
 * meanwhile.
 */
const isStillInPost = <Photo extends PickedImage>(photo: Photo): photo is Photo & { idx: number } =>
  'idx' in photo && isUploading(readEditorState().imageData[photo.idx]);

/**
 * `pickPhotos` opens the gallery, adds the chosen photos to the post and uploads them. If the user has not allowed the
 * app to read photos, `permissionDialog` opens instead. Render it on the same screen.
 */
export function usePhotoPicker(topic?: number) {
  const dispatch = useAppDispatch();
  const selectedTopic = useAppSelector(({ community }) => community.selectedTopicType);
  const dialog = useSheet();
  // While the gallery is open, a link may close this screen and open another editor. The photos must not get into its
  // post.
  const isScreenMounted = useMountedRef();

  const pickPhotos = (position = getPositionAfterLastText(readEditorState().inputData.mixedContent)) =>
    openImageGallery({
      ...position,
      topicType: topic ?? selectedTopic,
      isMultiple: true,
      lastImageIdx: getNumericKeys(readEditorState().imageData).at(-1) ?? 0,
      handleImageDataSet: (photo) => {
        flushPendingInputs();
        if (isScreenMounted.current) dispatch(handleImageDataSetAction(photo));
      },
      handleImageUpload: (upload) => {
        if (isStillInPost(upload)) dispatch(uploadPhotoAction(upload));
      },
      handleImageFail: (photo) => {
        if (isStillInPost(photo)) removePhoto(photo.idx);
      },
      handlePermissionPress: dialog.open,
    });

  const permissionDialog = !isWeb && (
    <CenterModal {...dialog.modalProps}>
      <StoragePermissionPopup handleLeftPress={dialog.close} />
    </CenterModal>
  );
  return { pickPhotos, permissionDialog };
}
