import { getFileName, PickError } from './photoFile';

export type PickedPhoto = {
  path: string;
  mime: string;
  /** The address of the original file, on iOS only. */
  sourceURL?: string;
  /** The file's content as Base64 text, if `includeData` was set. */
  data?: string;
};

/** A file in the form that React Native's `FormData` accepts. */
export type UploadFile = { uri: string; type: string; name: string };

export type Reduction = {
  /** The longer side of the reduced photo, in pixels. Smaller photos are not enlarged. */
  maxSize: number;
  /** From 0 to 1. */
  quality: number;
};

export type PickOptions = { maxFiles: number; compress?: Reduction; includeData?: boolean };

export type Gallery = {
  /** Opens the photo picker. `compress` reduces the size of the photos, but not of GIFs, which would stop moving. */
  pick(options: PickOptions): Promise<PickedPhoto[]>;
  isPicking(): boolean;
  /** Writes a reduced copy of a photo as a JPEG, and returns the path of the copy. */
  reduce(path: string, reduction: Reduction): Promise<string>;
  /** Returns form data with this file, for an upload. */
  makeForm(field: string, file: UploadFile): Promise<FormData>;
};

/** The input element of the last file dialog. */
let fileInput: HTMLInputElement | undefined;

/**
 * Opens the browser's file dialog for pictures, and returns the chosen files. Browsers allow this only right after a
 * press of the user.
 */
function chooseFiles(isMultiple: boolean): Promise<File[]> {
  // Remove the input of the previous dialog. It is still there if an older browser has not reported that the user
  // cancelled the dialog.
  fileInput?.remove();
  const input = document.createElement('input');
  fileInput = input;
  input.type = 'file';
  input.accept = 'image/*';
  input.multiple = isMultiple;
  // WebKit may delete an input that is not part of the document, even while its file dialog is open.
  input.hidden = true;
  document.body.append(input);
  return new Promise<File[]>((resolve, reject) => {
    input.onchange = () => resolve([...(input.files ?? [])]);
    input.oncancel = () => reject(new PickError('E_PICKER_CANCELLED'));
    input.click();
  }).finally(() => input.remove());
}

/**
 * Returns an address for a file in memory. The address ends with the file's name, which the app needs for an upload.
 */
const toAddress = (file: Blob, name: string) => `${URL.createObjectURL(file)}#/${encodeURIComponent(name)}`;

/** Returns a reduced copy of the photo. `type` is the MIME type of the copy. */
async function resizePhoto(file: Blob, { maxSize, quality }: Reduction, type: string): Promise<Blob> {
  const bitmap = await createImageBitmap(file);
  const scale = Math.min(1, maxSize / Math.max(bitmap.width, bitmap.height));
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(bitmap.width * scale);
  canvas.height = Math.round(bitmap.height * scale);
  const context = canvas.getContext('2d')!;
  if (type === 'image/jpeg') {
    // JPEG has no transparency. Without a white background, the transparent parts of a photo would turn black.
    context.fillStyle = '#fff';
    context.fillRect(0, 0, canvas.width, canvas.height);
  }
  context.drawImage(bitmap, 0, 0, canvas.width, canvas.height);
  bitmap.close();
  return new Promise((resolve, reject) => {
    canvas.toBlob(
      (blob) => (blob ? resolve(blob) : reject(new Error('The picture cannot be written.'))),
      type,
      quality,
    );
  });
}

const readAsBase64 = (file: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => {
      const dataUrl = String(reader.result); // For example "data:image/png;base64,iVBO…"
      resolve(dataUrl.split(',')[1] ?? '');
    };
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });

export const gallery: Gallery = {
  pick: async ({ maxFiles, compress, includeData }) => {
    const files = await chooseFiles(maxFiles > 1);
    return Promise.all(
      files.map(async (file) => {
        const type = file.type === 'image/png' ? 'image/png' : 'image/jpeg';
        const isCompressed = compress && file.type !== 'image/gif';
        const photo = isCompressed ? await resizePhoto(file, compress, type) : file;
        return {
          path: toAddress(photo, file.name),
          mime: photo.type,
          ...(includeData && { data: await readAsBase64(photo) }),
        };
      }),
    );
  },
  isPicking: () => false,
  reduce: async (path, reduction) => {
    const response = await fetch(path);
    const source = await response.blob();
    const name = `${decodeURIComponent(getFileName(path)).replace(/\.\w+$/, '')}.jpg`;
    return toAddress(await resizePhoto(source, reduction, 'image/jpeg'), name);
  },
  makeForm: async (field, { uri, type, name }) => {
    const response = await fetch(uri);
    const content = await response.blob();
    const form = new FormData();
    form.append(field, new Blob([content], { type }), decodeURIComponent(name));
    return form;
  },
};
