import { Platform } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { gallery, type PickedPhoto, type PickOptions, type UploadFile } from '@/platform/gallery';
import { getFileName, PickError } from '@/platform/photoFile';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';
import { Toast } from '@/ui/overlays/Toast';

import { UPLOAD_FAILED } from './upload';

const MOST_PHOTOS = 10;
const MOST_PIXELS = 1280;

/** The system's picker gives all chosen photos or none. */
const UNREADABLE = '불러올 수 없는 사진이 있습니다.\n기기에 저장된 사진으로 다시 시도해 주세요.';

type ImageInsertPayload = {
  insertItemPos?: number;
  insertCursorPos?: number;
  isFirstItem: boolean;
  /** Set for a single photo. One of several photos stands under its index instead. */
  imagePath?: string;
  [index: number]: { imagePath: string };
};

/** One of several photos is known by its index, a single one by the input that it is for and its local file. */
export type PickedImage = { idx: number } | { target?: string; imagePath: string };

type ImageUploadRequest = PickedImage & { type?: number; body: FormData };

type GalleryRequest = {
  isMultiple?: boolean;
  /** Index of the last picture that is there already. */
  lastImageIdx?: number;
  insertItemPos?: number;
  insertCursorPos?: number;
  topicType?: number;
  /** The input that a single photo is for. */
  target?: string;
  /** At the moment of the pick, with the photo as it lies on the device. */
  handleImageDataSet: (payload: ImageInsertPayload) => void;
  /** A moment later, when the photo has been reduced. The user may have removed it meanwhile. */
  handleImageUpload: (request: ImageUploadRequest) => unknown;
  /** In place of the upload, for a photo that cannot be read. The user has been told. */
  handleImageFail: (photo: PickedImage) => void;
  handlePermissionPress?: (isShown: true) => void;
  /** Of the upload form's one file. */
  field?: string;
  /** Of the reduced photo, from 0 to 1. */
  quality?: number;
};

async function pickOnPhone(options: PickOptions): Promise<PickedPhoto[]> {
  // The picker closes before it has fetched the photos, some of them perhaps from a cloud.
  LoadingOverlay.show();
  try {
    return await gallery.pick(options);
  } finally {
    LoadingOverlay.close();
  }
}

async function pick(options: PickOptions): Promise<PickedPhoto[]> {
  // Browsers open a file choice only within the press, and let the user choose any number.
  const photos = await (isWeb ? gallery.pick(options) : pickOnPhone(options));
  const { maxFiles } = options;
  if (photos.length > maxFiles) Toast.show(`사진은 한 번에 ${maxFiles}장까지 첨부할 수 있습니다.`);
  return photos.slice(0, maxFiles);
}

export function openImageGallery(request: GalleryRequest): void {
  const { isMultiple, handlePermissionPress } = request;
  pick({ maxFiles: isMultiple ? MOST_PHOTOS : 1 }).then(
    (photos) => insertPhotos(photos, request),
    (failure: unknown) => {
      if (!(failure instanceof PickError)) Toast.show(UNREADABLE);
      else if (failure.code === 'E_PERMISSION_MISSING' && Platform.OS === 'ios')
        handlePermissionPress?.(true);
    },
  );
}

/** No index is given twice: what comes late for a removed photo must not meet another one in its place. */
let lastGivenIdx = 0;

/** Indexes follow the order of the pick. The last photo goes in first: all are inserted at the same place. */
function insertPhotos(photos: PickedPhoto[], request: GalleryRequest): void {
  const { isMultiple, lastImageIdx = 0, insertItemPos, insertCursorPos, topicType, target } = request;
  const { field = 'image_file', quality = 0.3 } = request;
  const takeTurn = twoAtATime();
  const firstIdx = Math.max(lastGivenIdx, lastImageIdx) + 1;
  lastGivenIdx = firstIdx + photos.length - 1;
  for (const [position, photo] of [...photos.entries()].reverse()) {
    const imagePath = toSourceFile(photo).uri;
    const idx = firstIdx + position;
    request.handleImageDataSet({
      insertItemPos,
      insertCursorPos,
      isFirstItem: position === photos.length - 1,
      ...(isMultiple ? { [idx]: { imagePath } } : { imagePath }),
    });
    const picked = isMultiple ? { idx } : { target, imagePath };
    const preparation = toUploadFile(photo, quality, takeTurn).then((file) => gallery.makeForm(field, file));
    preparation.then(
      (body) => request.handleImageUpload({ ...picked, type: topicType, body }),
      () => {
        Toast.show(UPLOAD_FAILED);
        request.handleImageFail(picked);
      },
    );
  }
}

/** A photo of 12 megapixels takes 48 MB while it is reduced. Ten at once would fill the memory of a phone. */
function twoAtATime() {
  const lanes: Promise<unknown>[] = [Promise.resolve(), Promise.resolve()];
  return <Result>(work: () => Promise<Result>): Promise<Result> => {
    const result = lanes.shift()!.then(work);
    lanes.push(result.catch(() => undefined));
    return result;
  };
}

async function toUploadFile(
  photo: PickedPhoto,
  quality: number,
  takeTurn: ReturnType<typeof twoAtATime>,
): Promise<UploadFile> {
  const source = toSourceFile(photo);
  if (source.uri.toLowerCase().includes('.gif')) return source;
  const uri = await takeTurn(() => gallery.reduce(photo.path, { maxSize: MOST_PIXELS, quality }));
  return { uri, type: 'image/JPEG', name: getFileName(uri) };
}

/** The photo as it was picked. */
const toSourceFile = ({ path, mime, sourceURL }: PickedPhoto): UploadFile => ({
  uri: (Platform.OS === 'ios' && sourceURL) || path,
  type: mime,
  name: getFileName(path),
});

/** For the one picture of a cafe. */
export const openThumbnailImageGallery = (request: GalleryRequest) =>
  openImageGallery({ ...request, field: 'thumbnail', quality: 0.8 });

type ChatGalleryRequest = {
  isMultiple?: boolean;
  handleImageDataSet: (image: { imagePath: string; imageData?: string }) => void;
};

export function openChatImageGallery({ isMultiple, handleImageDataSet }: ChatGalleryRequest): void {
  const compress = { maxSize: MOST_PIXELS, quality: 0.9 };
  pick({ maxFiles: isMultiple ? MOST_PHOTOS : 1, compress, includeData: true }).then(
    (photos) => photos.forEach(({ path, data }) => handleImageDataSet({ imagePath: path, imageData: data })),
    () => undefined, // The user picked nothing.
  );
}
