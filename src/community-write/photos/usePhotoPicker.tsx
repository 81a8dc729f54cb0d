import { isWeb } from '@/core/config/platformFlags';
import { getStore, useAppDispatch, useAppSelector } from '@/core/state/store';
import { useMountedRef } from '@/core/useMountedRef';
import { handleImageDataSetAction } from '@/posts/editorSlice';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import { StoragePermissionPopup } from '@/posts/inputs/StoragePermissionPopup';
import { getEndPosition, getNumericKeys } from '@/posts/mixedContent';
import { CenterModal } from '@/ui/modals/CenterModal';
import { openImageGallery, type PickedImage } from '@/ui/pictures/imagePicking';
import { isUploading } from '@/ui/pictures/upload';

import { removePhoto } from '../body/removals';
import { useSheet } from '../fields/useSheet';
import { uploadPhotoAction } from '../postWorkers';

const readEditor = () => getStore().getState().community;

/** Not once the user has removed the photo, or left the post, while it was being reduced. */
const isAwaited = <Photo extends PickedImage>(photo: Photo): photo is Photo & { idx: number } =>
  'idx' in photo && isUploading(readEditor().imageData[photo.idx]);

/**
 * `pickPhotos` opens the gallery. The picked photos go into the post at once, and are then uploaded. `permissionDialog` is
 * the dialog that tells why the gallery did not open.
 */
export function usePhotoPicker(topic?: number) {
  const dispatch = useAppDispatch();
  const selectedTopic = useAppSelector(({ community }) => community.selectedTopicType);
  const dialog = useSheet();
  // A link may take the screen away while the gallery is open. The photos must not enter the next post.
  const isOpen = useMountedRef();

  const pickPhotos = (position = getEndPosition(readEditor().inputData.mixedContent)) =>
    openImageGallery({
      ...position,
      topicType: topic ?? selectedTopic,
      isMultiple: true,
      lastImageIdx: getNumericKeys(readEditor().imageData).at(-1) ?? 0,
      handleImageDataSet: (photo) => {
        flushPendingInputs();
        if (isOpen.current) dispatch(handleImageDataSetAction(photo));
      },
      handleImageUpload: (upload) => {
        if (isAwaited(upload)) dispatch(uploadPhotoAction(upload));
      },
      handleImageFail: (photo) => {
        if (isAwaited(photo)) removePhoto(photo.idx);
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
