import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import {
  launchImageLibraryAsync,
  UIImagePickerPreferredAssetRepresentationMode as Representation,
  type ImagePickerAsset,
} from 'expo-image-picker';
import { Platform } from 'react-native';

import type { Gallery, PickedPhoto, Reduction } from './gallery';
import { PickError } from './photoFile';

/** Writes a reduced copy of the photo. Returns the path of the copy, and its content if `includeBase64` is true. */
async function resizePhoto(
  path: string,
  { maxSize, quality }: Reduction,
  format: SaveFormat,
  includeBase64 = false,
) {
  const context = ImageManipulator.manipulate(path, { maxWidth: maxSize, maxHeight: maxSize });
  const image = await context.renderAsync();
  const result = await image.saveAsync({ format, compress: quality, base64: includeBase64 });
  // Free the memory at once. Otherwise ten large photos could fill a phone's memory before the garbage collector runs.
  image.release();
  context.release();
  return result;
}

let isPicking = false;

export const gallery: Gallery = {
  pick: async ({ maxFiles, compress, includeData = false }) => {
    isPicking = true;
    const result = await launchImageLibraryAsync({
      mediaTypes: ['images'],
      allowsMultipleSelection: maxFiles > 1,
      selectionLimit: maxFiles,
      orderedSelection: true,
      quality: 1,
      base64: includeData,
      // `Current` returns the original file, so that a GIF keeps its animation. `Compatible` may convert the file.
      preferredAssetRepresentationMode: compress ? Representation.Compatible : Representation.Current,
    })
      .catch((failure: { code?: string }) => {
        throw failure.code?.includes('PERMISSION') ? new PickError('E_PERMISSION_MISSING') : failure;
      })
      .finally(() => (isPicking = false));
    if (result.canceled) throw new PickError('E_PICKER_CANCELLED');

    /** Reduces the picked photo if `compress` is set, except for a GIF, which would lose its animation. */
    async function resizePickedPhoto(asset: ImagePickerAsset): Promise<PickedPhoto> {
      const mime = asset.mimeType ?? 'image/jpeg';
      const photo = { path: asset.uri, mime, ...(Platform.OS === 'ios' && { sourceURL: asset.uri }) };
      const staysUnchanged = !compress || mime === 'image/gif';
      if (staysUnchanged) return { ...photo, data: asset.base64 ?? undefined };
      const format = mime === 'image/png' ? SaveFormat.PNG : SaveFormat.JPEG;
      const { uri, base64 } = await resizePhoto(asset.uri, compress, format, includeData);
      return { ...photo, path: uri, data: base64 };
    }
    return Promise.all(result.assets.map(resizePickedPhoto));
  },
  isPicking: () => isPicking,
  reduce: async (path, reduction) => (await resizePhoto(path, reduction, SaveFormat.JPEG)).uri,
  makeForm: async (field, file) => {
    const form = new FormData();
    form.append(field, file as unknown as Blob); // React Native reads the file when it sends the form.
    return form;
  },
};
