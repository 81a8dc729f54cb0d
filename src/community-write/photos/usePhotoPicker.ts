import { useEffect, useRef } from 'react';

import { getStore, useAppDispatch } from '@/core/state/store';
import {
  handleImageDataCloseAction,
  handleImageDataSetAction,
  handleImageUploadAction,
} from '@/posts/editorSlice';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import { isUploading, keysOf, type InsertPosition } from '@/posts/mixedContent';
import { openImageGallery, type PickedImage } from '@/ui/pictures/imagePicking';

type Options = { topicType: number; handlePermissionPress?: () => void };

const readImages = () => getStore().getState().community.imageData;

/** Not once the user has removed the photo, or left the post, while it was being reduced. */
const isAwaited = <Photo extends PickedImage>(photo: Photo): photo is Photo & { idx: number } =>
  'idx' in photo && isUploading(readImages()[photo.idx]);

/** Gives the function that opens the gallery. The picked photos go into the post at once, and are then uploaded. */
export function usePhotoPicker(options: Options): (position?: InsertPosition) => void {
  const dispatch = useAppDispatch();
  // A link may take the screen away while the gallery is open. The photos must not enter the next post.
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  return (position) =>
    openImageGallery({
      ...options,
      ...position,
      isMultiple: true,
      lastImageIdx: keysOf(readImages()).at(-1) ?? 0,
      handleImageDataSet: (photo) => {
        flushPendingInputs();
        if (isOpen.current) dispatch(handleImageDataSetAction(photo));
      },
      handleImageUpload: (upload) => {
        if (isAwaited(upload)) dispatch(handleImageUploadAction(upload));
      },
      handleImageFail: (photo) => {
        if (!isAwaited(photo)) return;
        flushPendingInputs();
        dispatch(handleImageDataCloseAction(photo.idx));
      },
    });
}
