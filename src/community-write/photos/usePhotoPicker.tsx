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
 * False if the user has removed the photo or closed the editor. This can happen before the upload, while the app scales
 * the photo down.
 */
const isStillInPost = <Photo extends PickedImage>(photo: Photo): photo is Photo & { idx: number } =>
  'idx' in photo && isUploading(readEditorState().imageData[photo.idx]);

/**
 * Returns a function that lets the user add photos to the post. Render `permissionDialog`, too: it opens if the app is
 * not allowed to read photos.
 */
export function usePhotoPicker(topic?: number) {
  const dispatch = useAppDispatch();
  const selectedTopic = useAppSelector(({ community }) => community.selectedTopicType);
  const dialog = useSheet();
  const isScreenMounted = useMountedRef();

  /** Opens the gallery, and inserts the chosen photos at `position`: by default after the last text of the post. */
  const pickPhotos = (position = getPositionAfterLastText(readEditorState().inputData.mixedContent)) =>
    openImageGallery({
      ...position,
      topicType: topic ?? selectedTopic,
      isMultiple: true,
      lastImageIdx: getNumericKeys(readEditorState().imageData).at(-1) ?? 0,
      // Called first, once for each chosen photo. The post shows the file on the device until the upload is done.
      handleImageDataSet: (photo) => {
        flushPendingInputs();
        // While the gallery was open, a link may have opened another editor. The photo doesn't belong to that post.
        if (isScreenMounted.current) dispatch(handleImageDataSetAction(photo));
      },
      // Called when the photo was scaled down, and can be uploaded.
      handleImageUpload: (upload) => {
        if (isStillInPost(upload)) dispatch(uploadPhotoAction(upload));
      },
      // Called if the photo could not be scaled down.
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
