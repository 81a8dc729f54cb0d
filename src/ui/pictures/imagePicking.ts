import { Platform } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { gallery, type PickedPhoto, type PickOptions, type UploadFile } from '@/platform/gallery';
import { getFileName, PickError } from '@/platform/photoFile';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';
import { Toast } from '@/ui/overlays/Toast';

import { UPLOAD_FAILED } from './upload';

const MAX_PHOTOS = 10;
/** The longer side of a reduced photo, in pixels. */
const MAX_SIZE = 1280;

/** Shown if the system's picker fails. This happens if one of the chosen photos can't be read. */
const UNREADABLE = '불러올 수 없는 사진이 있습니다.\n기기에 저장된 사진으로 다시 시도해 주세요.';

type ImageInsertPayload = {
  insertItemPos?: number;
  insertCursorPos?: number;
  isFirstItem: boolean;
  /**
   * The local file of a single photo. With `isMultiple`, it is under the index of the photo: `{ 3: { imagePath } }`.
   */
  imagePath?: string;
  [index: number]: { imagePath: string };
};

/** Identifies a picked photo. With `isMultiple`: by its index. Otherwise: by its input and its local file. */
export type PickedImage = { idx: number } | { target?: string; imagePath: string };

type ImageUploadRequest = PickedImage & { type?: number; body: FormData };

type GalleryRequest = {
  /** Lets the user pick up to 10 photos instead of one. */
  isMultiple?: boolean;
  /** Index of the form's last photo. New photos get higher ones. */
  lastImageIdx?: number;
  insertItemPos?: number;
  insertCursorPos?: number;
  topicType?: number;
  /** Identifies the input for which the user picks a single photo. */
  target?: string;
  /** Called first, once for each photo, so that the form can show the local file. */
  handleImageDataSet: (payload: ImageInsertPayload) => void;
  /** Called when the photo is ready for the upload. By then, the user may have removed the photo from the form. */
  handleImageUpload: (request: ImageUploadRequest) => unknown;
  /** Called instead of `handleImageUpload` if the photo can't be reduced. A toast has told the user already. */
  handleImageFail: (photo: PickedImage) => void;
  /** Called on iOS if the app has no permission to read photos. */
  handlePermissionPress?: (isShown: true) => void;
  /** The name of the file's field in the upload request. */
  field?: string;
  /** JPEG quality of the reduced photo, from 0 to 1. */
  quality?: number;
};

async function pickPhotosOnPhone(options: PickOptions): Promise<PickedPhoto[]> {
  // After the user has chosen, the phone may still have to download some of the photos from a cloud.
  LoadingOverlay.show();
  try {
    return await gallery.pick(options);
  } finally {
    LoadingOverlay.close();
  }
}

/** Opens the system's photo picker. Returns at most `maxFiles` photos. */
async function pickPhotos(options: PickOptions): Promise<PickedPhoto[]> {
  // This call must come first: a browser opens the file dialog only while it handles a press.
  const photos = await (isWeb ? gallery.pick(options) : pickPhotosOnPhone(options));
  const { maxFiles } = options;
  // In a browser, the user can choose any number of files.
  if (photos.length > maxFiles) Toast.show(`사진은 한 번에 ${maxFiles}장까지 첨부할 수 있습니다.`);
  return photos.slice(0, maxFiles);
}

/** Lets the user pick photos for a form, and passes each photo to the handlers in `request`. */
export function openImageGallery(request: GalleryRequest): void {
  const { isMultiple, handlePermissionPress } = request;
  pickPhotos({ maxFiles: isMultiple ? MAX_PHOTOS : 1 }).then(
    (photos) => insertPhotos(photos, request),
    (failure: unknown) => {
      const hasPickerFailed = !(failure instanceof PickError);
      if (hasPickerFailed) {
        Toast.show(UNREADABLE);
        return;
      }
      // Usually, a `PickError` only means that the user has closed the picker. Then nothing needs to happen.
      const isPermissionMissing = failure.code === 'E_PERMISSION_MISSING';
      if (isPermissionMissing && Platform.OS === 'ios') handlePermissionPress?.(true);
    },
  );
}

/**
 * The highest index of all photos that were picked so far. No index is used twice. Otherwise the late upload of a
 * removed photo could be assigned to a newer photo.
 */
let lastUsedIdx = 0;

/** Inserts the picked photos into the form, and starts to reduce and upload them. */
function insertPhotos(photos: PickedPhoto[], request: GalleryRequest): void {
  const { isMultiple, lastImageIdx = 0, insertItemPos, insertCursorPos, target } = request;
  const runWithinLimit = createTaskLimiter();
  const firstIdx = Math.max(lastUsedIdx, lastImageIdx) + 1;
  lastUsedIdx = firstIdx + photos.length - 1;
  // The form inserts each photo above the one before. So the loop begins with the last photo.
  for (const [position, photo] of [...photos.entries()].reverse()) {
    const imagePath = getOriginalFile(photo).uri;
    const idx = firstIdx + position;
    request.handleImageDataSet({
      insertItemPos,
      insertCursorPos,
      isFirstItem: position === photos.length - 1, // The last photo is the first one that is inserted.
      ...(isMultiple ? { [idx]: { imagePath } } : { imagePath }),
    });
    reduceAndUploadPhoto(photo, isMultiple ? { idx } : { target, imagePath }, request, runWithinLimit);
  }
}

/** Reduces a photo, and passes the body of its upload request to `handleImageUpload`, which sends the request. */
function reduceAndUploadPhoto(
  photo: PickedPhoto,
  photoId: PickedImage,
  request: GalleryRequest,
  runWithinLimit: TaskLimiter,
): void {
  const { field = 'image_file', quality = 0.3, topicType } = request;
  const requestBody = toUploadFile(photo, quality, runWithinLimit).then((file) =>
    gallery.makeForm(field, file),
  );
  requestBody.then(
    (body) => request.handleImageUpload({ ...photoId, type: topicType, body }),
    () => {
      Toast.show(UPLOAD_FAILED);
      request.handleImageFail(photoId);
    },
  );
}

/** Runs a task as soon as fewer than two others are running. Returns the result of the task. */
type TaskLimiter = <Result>(task: () => Promise<Result>) => Promise<Result>;

/**
 * Returns a function that runs at most two tasks at the same time. Ten photos that are reduced at the same time would
 * fill the memory of a phone.
 */
function createTaskLimiter(): TaskLimiter {
  // The last two tasks. Each new task waits for the older one: while A and B are running, C waits for A, and D for B.
  const latestTasks: Promise<unknown>[] = [Promise.resolve(), Promise.resolve()];
  return (task) => {
    const result = latestTasks.shift()!.then(task);
    latestTasks.push(result.catch(() => undefined)); // A failed task must not stop the next one.
    return result;
  };
}

/** Reduces a photo to a JPEG. A GIF stays as it is, because it would lose its animation. */
async function toUploadFile(
  photo: PickedPhoto,
  quality: number,
  runWithinLimit: TaskLimiter,
): Promise<UploadFile> {
  const source = getOriginalFile(photo);
  if (source.uri.toLowerCase().includes('.gif')) return source;
  const uri = await runWithinLimit(() => gallery.reduce(photo.path, { maxSize: MAX_SIZE, quality }));
  return { uri, type: 'image/JPEG', name: getFileName(uri) };
}

/** Returns the original file of a picked photo. On iOS, `path` can be a changed copy. */
const getOriginalFile = ({ path, mime, sourceURL }: PickedPhoto): UploadFile => ({
  uri: (Platform.OS === 'ios' && sourceURL) || path,
  type: mime,
  name: getFileName(path),
});

/** Lets the user pick the picture of a cafe. Its upload has its own form field, and a better quality. */
export const openThumbnailImageGallery = (request: GalleryRequest) =>
  openImageGallery({ ...request, field: 'thumbnail', quality: 0.8 });

type ChatGalleryRequest = {
  isMultiple?: boolean;
  handleImageDataSet: (image: { imagePath: string; imageData?: string }) => void;
};

/** Lets the user pick photos for a chat. The handler gets the content of each photo as Base64 text, too. */
export function openChatImageGallery({ isMultiple, handleImageDataSet }: ChatGalleryRequest): void {
  const compress = { maxSize: MAX_SIZE, quality: 0.9 };
  pickPhotos({ maxFiles: isMultiple ? MAX_PHOTOS : 1, compress, includeData: true }).then(
    (photos) => photos.forEach(({ path, data }) => handleImageDataSet({ imagePath: path, imageData: data })),
    () => undefined, // The user picked nothing.
  );
}
