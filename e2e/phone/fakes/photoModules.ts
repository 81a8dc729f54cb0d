import sharp, { type FormatEnum } from 'sharp';

import type { Device, NativeModules, Photo } from './device';
import { onSystemScreen } from './systemScreens';

/** How long a photo takes that is only in the cloud. */
const DOWNLOAD = 3000;

type Size = { width: number; height: number };
type PickerOptions = {
  selectionLimit?: number;
  base64?: boolean;
  quality?: number;
  preferredAssetRepresentationMode?: string;
};
type SaveOptions = { format: 'jpeg' | 'png'; base64?: boolean };

/** The photo picker, the image editor, the photo library and the files between them. */
export function photoModules(device: Device): NativeModules {
  const sizes = new Map<string, Size>();

  /** Writes a real picture of one colour, so that the service can read what is uploaded. A moving one has another. */
  const write = (uri: string, size: Size, format: string, withBase64 = false, isMoving = false) =>
    new Promise<Size & { uri: string; base64?: string }>((resolve) => {
      device.clock.after(0, async () => {
        const draw = (background: string) => sharp({ create: { ...size, channels: 3, background } });
        const frames = isMoving ? ['#4a90d9', '#d94a4a'] : [];
        const pictures = await Promise.all(frames.map((colour) => draw(colour).png().toBuffer()));
        const picture = isMoving ? sharp(pictures, { join: { animated: true } }) : draw('#4a90d9');
        const content = await picture.toFormat(format as keyof FormatEnum).toBuffer();
        device.files.set(uri, content);
        sizes.set(uri, size);
        resolve({ uri, ...size, ...(withBase64 && { base64: content.toString('base64') }) });
      });
    });

  async function pick(
    { name, mime = 'image/jpeg', width = 400, height = 300, isInCloud }: Photo,
    { base64, quality = 1, preferredAssetRepresentationMode: representation }: PickerOptions,
  ) {
    if (isInCloud && !device.isOnline) throw new Error('The photo cannot be read.');
    if (isInCloud) await new Promise<void>((resolve) => void device.clock.after(DOWNLOAD, resolve));
    // Whatever the system converts loses all frames but the first.
    const isUntouched = device.system === 'ios' ? representation === 'current' : quality === 1;
    const format = mime.replace('image/', '');
    const isMoving = format === 'gif' && isUntouched;
    const file = await write(`file:///cache/${name}`, { width, height }, format, base64, isMoving);
    return { ...file, type: 'image', fileName: name, mimeType: mime };
  }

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

  const fileClass = () =>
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
  /** One photo after the other. If one cannot be read, there is no answer for the others either. */
  async function readAll(photos: Photo[], options: PickerOptions) {
    const assets = [];
    for (const photo of photos) assets.push(await pick(photo, options));
    return { canceled: false, assets };
  }
  const choose = onSystemScreen(device, 'The photo picker', ({ selectionLimit }: PickerOptions) => {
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
          // Nobody is left who could get an answer: the module waits for ever, and forgets what was chosen.
          isPickerOpen = true;
          return new Promise(() => undefined);
        }
        return chosen.length > 0 ? readAll(chosen, options) : cancelled;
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
      FileSystemFile: fileClass(),
      FileSystemDirectory: fileClass(),
      FileSystemUploadTask: class {},
      FileSystemDownloadTask: class {},
      downloadFileAsync: async (_address: string, { uri }: { uri: string }) => uri,
    },
  };
}
