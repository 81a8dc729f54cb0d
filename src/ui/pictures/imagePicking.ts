import { Platform } from 'react-native';

import { gallery, type PickedPhoto, type UploadFile } from '@/platform/gallery';
import { getFileName, PickError } from '@/platform/photoFile';

const MOST_PHOTOS = 10;
const MOST_PIXELS = 1280;

export type ImageInsertPayload = {
  insertItemPos?: number;
  insertCursorPos?: number;
  isFirstItem: boolean;
  /** Set for a single photo. One of several photos stands under its index instead. */
  imagePath?: string;
  [index: number]: { imagePath: string };
};

export type ImageUploadRequest = { type?: number; body: FormData } & ({ idx: number } | { target?: string });

type GalleryRequest = {
  isMultiple?: boolean;
  /** Index of the last picture that is there already. */
  lastImageIdx?: number;
  insertItemPos?: number;
  insertCursorPos?: number;
  topicType?: number;
  /** The input that a single photo is for. */
  target?: string;
  handleImageDataSet: (payload: ImageInsertPayload) => void;
  handleImageUpload: (request: ImageUploadRequest) => void;
  handlePermissionPress?: (isShown: true) => void;
};

export function openImageGallery(request: GalleryRequest): void {
  const { isMultiple, handlePermissionPress } = request;
  gallery.pick({ maxFiles: isMultiple ? MOST_PHOTOS : 1 }).then(
    (photos) => (isMultiple ? insertPhotos(photos, request) : insertPhoto(photos[0], request)),
    (failure: unknown) => {
      const isForbidden = failure instanceof PickError && failure.code === 'E_PERMISSION_MISSING';
      if (isForbidden && Platform.OS === 'ios') handlePermissionPress?.(true);
    },
  );
}

async function insertPhoto(photo: PickedPhoto | undefined, request: GalleryRequest): Promise<void> {
  const { insertItemPos, insertCursorPos, target, topicType } = request;
  const upload = photo && (await prepareUpload(photo));
  if (!upload) return;
  const { imagePath, body } = upload;
  request.handleImageDataSet({ insertItemPos, insertCursorPos, isFirstItem: true, imagePath });
  request.handleImageUpload({ target, type: topicType, body });
}

/**
 * The photos are reduced in parallel but handed over one after the other, the last one first. The editor
 * inserts them all at the same place, so this order decides how they stand there.
 */
async function insertPhotos(photos: PickedPhoto[], request: GalleryRequest): Promise<void> {
  const { lastImageIdx = 0, insertItemPos, insertCursorPos, topicType } = request;
  let isFirstItem = true;
  for (const [position, preparation] of [...photos].reverse().map(prepareUpload).entries()) {
    const upload = await preparation;
    if (!upload) continue;
    const idx = lastImageIdx + position + 1;
    const { imagePath, body } = upload;
    request.handleImageDataSet({ insertItemPos, insertCursorPos, isFirstItem, [idx]: { imagePath } });
    request.handleImageUpload({ idx, type: topicType, body });
    isFirstItem = false;
  }
}

/** The upload form of a photo, or nothing when the photo cannot be read: the others go on without it. */
async function prepareUpload(photo: PickedPhoto): Promise<{ imagePath: string; body: FormData } | null> {
  try {
    const file = await toUploadFile(photo);
    return { imagePath: file.uri, body: await gallery.makeForm('image_file', file) };
  } catch {
    return null;
  }
}

async function toUploadFile(photo: PickedPhoto): Promise<UploadFile> {
  const source = toSourceFile(photo);
  if (source.uri.toLowerCase().includes('.gif')) return source;
  const uri = await gallery.reduce(photo.path, { maxSize: MOST_PIXELS, quality: 0.3 });
  return { uri, type: 'image/JPEG', name: getFileName(uri) };
}

/** The photo as it was picked. */
const toSourceFile = ({ path, mime, sourceURL }: PickedPhoto): UploadFile => ({
  uri: (Platform.OS === 'ios' && sourceURL) || path,
  type: mime,
  name: getFileName(path),
});

export type ThumbnailPick = { pickedImage: PickedPhoto; pickedImageFormData: FormData };

/** Fails with the picker's error when no photo comes. */
export async function openThumbnailImageGallery(): Promise<ThumbnailPick> {
  const compress = { maxSize: MOST_PIXELS, quality: 0.8 };
  const [pickedImage] = await gallery.pick({ maxFiles: 1, compress });
  if (!pickedImage) throw new PickError('E_PICKER_CANCELLED');
  const pickedImageFormData = await gallery.makeForm('thumbnail', toSourceFile(pickedImage));
  return { pickedImage, pickedImageFormData };
}

type ChatGalleryRequest = {
  isMultiple?: boolean;
  handleImageDataSet: (image: { imagePath: string; imageData?: string }) => void;
};

export function openChatImageGallery({ isMultiple, handleImageDataSet }: ChatGalleryRequest): void {
  const compress = { maxSize: MOST_PIXELS, quality: 0.9 };
  gallery.pick({ maxFiles: isMultiple ? MOST_PHOTOS : 1, compress, includeData: true }).then(
    (photos) => photos.forEach(({ path, data }) => handleImageDataSet({ imagePath: path, imageData: data })),
    () => undefined, // The user picked nothing.
  );
}
