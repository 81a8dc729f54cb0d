import sharp, { type FormatEnum } from 'sharp';

import type { Device, NativeModules, Photo } from './device';
import { createSystemScreenMethod } from './systemScreens';

/** Milliseconds that the system needs to download a photo from the cloud. */
const DOWNLOAD_TIME = 3000;

type Size = { width: number; height: number };
type PickerOptions = {
  selectionLimit?: number;
  base64?: boolean;
  quality?: number;
  preferredAssetRepresentationMode?: string;
};
type SaveOptions = { format: 'jpeg' | 'png'; base64?: boolean };

/** The native modules for photos: the photo picker, the image editor, the photo library and the file system. */
export function createPhotoModules(device: Device): NativeModules {
  const sizes = new Map<string, Size>();

  /**
   * Writes a real picture into the phone's files, because the stand-in service checks uploaded pictures. The picture has one
   * colour. An animated picture has two frames with different colours.
   */
  const write = (uri: string, size: Size, format: string, withBase64 = false, isAnimated = false) =>
    new Promise<Size & { uri: string; base64?: string }>((resolve) => {
      device.clock.after(0, async () => {
        const draw = (background: string) => sharp({ create: { ...size, channels: 3, background } });
        const frames = isAnimated ? ['#4a90d9', '#d94a4a'] : [];
        const pictures = await Promise.all(frames.map((colour) => draw(colour).png().toBuffer()));
        const picture = isAnimated ? sharp(pictures, { join: { animated: true } }) : draw('#4a90d9');
        const content = await picture.toFormat(format as keyof FormatEnum).toBuffer();
        device.files.set(uri, content);
        sizes.set(uri, size);
        resolve({ uri, ...size, ...(withBase64 && { base64: content.toString('base64') }) });
      });
    });

  /** Copies a chosen photo into the app's cache, as the photo picker does. */
  async function copyToCache(
    { name, mime = 'image/jpeg', width = 400, height = 300, isInCloud }: Photo,
    { base64, quality = 1, preferredAssetRepresentationMode: representation }: PickerOptions,
  ) {
    if (isInCloud && !device.isOnline) throw new Error('The photo cannot be read.');
    if (isInCloud) await new Promise<void>((resolve) => void device.clock.after(DOWNLOAD_TIME, resolve));
    // If the system converts a photo to another format or quality, only the first frame of an animation is left.
    const isUntouched = device.system === 'ios' ? representation === 'current' : quality === 1;
    const format = mime.replace('image/', '');
    const isAnimated = format === 'gif' && isUntouched;
    const file = await write(`file:///cache/${name}`, { width, height }, format, base64, isAnimated);
    return { ...file, type: 'image', fileName: name, mimeType: mime };
  }

  /** Scales a picture down to the given size. */
  function manipulate(source: string, { maxWidth, maxHeight }: { maxWidth: number; maxHeight: number }) {
    const original = sizes.get(source);
    if (!original) throw new Error(`No picture at ${source}`);
    const scale = Math.min(1, maxWidth / original.width, maxHeight / original.height);
    const size = { width: Math.round(original.width * scale), height: Math.round(original.height * scale) };
    return {
      renderAsync: async () => ({
        ...size,
        saveAsync: ({ format, base64 }: SaveOptions) =>
          write(`${source}.${size.width}.${format}`, size, format, base64),
        release: () => undefined,
      }),
      release: () => undefined,
    };
  }

  const createFileClass = () =>
    class {
      constructor(readonly uri: string) {}
      validatePath() {}
      delete() {
        device.files.delete(this.uri);
      }
    };
  const permission = async () => ({ granted: device.permissions.photos });
  function demandPermission(): void {
    if (device.permissions.photos) return;
    throw Object.assign(new Error('The user refused.'), { code: 'ERR_USER_REJECTED_PERMISSIONS' });
  }

  const cancelled = { canceled: true, assets: null };
  /** Reads the chosen photos one after the other. If one of them can't be read, the whole call fails. */
  async function readPhotos(photos: Photo[], options: PickerOptions) {
    const assets = [];
    for (const photo of photos) assets.push(await copyToCache(photo, options));
    return { canceled: false, assets };
  }
  const choose = createSystemScreenMethod(device, 'The photo picker', ({ selectionLimit }: PickerOptions) => {
    demandPermission();
    return device.photos.slice(0, selectionLimit || undefined);
  });
  let isPickerOpen = false;

  return {
    ExponentImagePicker: {
      launchImageLibraryAsync: async (options: PickerOptions) => {
        if (isPickerOpen) return cancelled;
        isPickerOpen = true;
        const chosen = await choose(options).finally(() => (isPickerOpen = false));
        if (device.isShortOfMemory) {
          // Android has destroyed the activity that opened the picker. The module can't return the photos any more, and its
          // promise never settles.
          isPickerOpen = true;
          return new Promise(() => undefined);
        }
        return chosen.length > 0 ? readPhotos(chosen, options) : cancelled;
      },
    },
    ExpoImageManipulator: { manipulate },
    ExpoMediaLibrary: {
      MediaType: {},
      SortBy: {},
      getPermissionsAsync: permission,
      requestPermissionsAsync: permission,
      saveToLibraryAsync: async () => demandPermission(),
    },
    FileSystem: {
      cacheDirectory: 'file:///cache/',
      FileSystemFile: createFileClass(),
      FileSystemDirectory: createFileClass(),
      FileSystemUploadTask: class {},
      FileSystemDownloadTask: class {},
      downloadFileAsync: async (_address: string, { uri }: { uri: string }) => uri,
    },
  };
}
