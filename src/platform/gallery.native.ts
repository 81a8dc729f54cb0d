import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import {
  launchImageLibraryAsync,
  UIImagePickerPreferredAssetRepresentationMode as Representation,
} from 'expo-image-picker';
import { Platform } from 'react-native';

import type { Gallery, Reduction } from './gallery';
import { PickError } from './photoFile';

async function reduce(path: string, { maxSize, quality }: Reduction): Promise<string> {
  const context = ImageManipulator.manipulate(path);
  let image = await context.renderAsync();
  const { width, height } = image;
  if (Math.max(width, height) > maxSize) {
    image.release();
    image = await context.resize(width > height ? { width: maxSize } : { height: maxSize }).renderAsync();
  }
  const { uri } = await image.saveAsync({ format: SaveFormat.JPEG, compress: quality });
  // Not left to the garbage collector: ten photos at once would fill the memory of a phone.
  image.release();
  context.release();
  return uri;
}

let isPicking = false;

export const gallery: Gallery = {
  pick: async ({ maxFiles }) => {
    isPicking = true;
    const result = await launchImageLibraryAsync({
      mediaTypes: ['images'],
      allowsMultipleSelection: maxFiles > 1,
      selectionLimit: maxFiles,
      orderedSelection: true,
      quality: 1,
      // "Current" is the untouched file: a converted GIF would no longer move.
      preferredAssetRepresentationMode: Representation.Current,
    })
      .catch((failure: { code?: string }) => {
        throw failure.code?.includes('PERMISSION') ? new PickError('E_PERMISSION_MISSING') : failure;
      })
      .finally(() => (isPicking = false));
    if (result.canceled) throw new PickError('E_PICKER_CANCELLED');

    return result.assets.map(({ uri, mimeType }) => ({
      path: uri,
      mime: mimeType ?? 'image/jpeg',
      ...(Platform.OS === 'ios' && { sourceURL: uri }),
    }));
  },
  isPicking: () => isPicking,
  reduce,
  makeForm: async (field, file) => {
    const form = new FormData();
    form.append(field, file as unknown as Blob); // React Native reads the file itself when it sends.
    return form;
  },
};
