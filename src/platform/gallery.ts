import { getFileName, PickError } from './photoFile';

export type PickedPhoto = {
  path: string;
  mime: string;
  /** The untouched source file, which iOS alone tells. */
  sourceURL?: string;
  /** The content as Base64 text, when it was asked for. */
  data?: string;
};

/** A file as the phones' multipart forms take it. */
export type UploadFile = { uri: string; type: string; name: string };

/** Fits a photo into a square of this size, never enlarging it. The quality goes from 0 to 1. */
export type Reduction = { maxSize: number; quality: number };

export type PickOptions = { maxFiles: number; compress?: Reduction; includeData?: boolean };

export type Gallery = {
  /** Asks the user for photos. Compressing leaves GIFs as they are: they would stop moving. */
  pick(options: PickOptions): Promise<PickedPhoto[]>;
  isPicking(): boolean;
  /** Makes a JPEG of a photo and gives its path. */
  reduce(path: string, reduction: Reduction): Promise<string>;
  /** Multipart form data with one file in it. */
  makeForm(field: string, file: UploadFile): Promise<FormData>;
};

let fileInput: HTMLInputElement | undefined;

/** Must run within the user's press: browsers open a file choice only then. */
function chooseFiles(isMultiple: boolean): Promise<File[]> {
  // Older browsers don't tell that the user has chosen nothing.
  fileInput?.remove();
  const input = document.createElement('input');
  fileInput = input;
  input.type = 'file';
  input.accept = 'image/*';
  input.multiple = isMultiple;
  // WebKit discards an input that is not in the page, even while the user is choosing.
  input.hidden = true;
  document.body.append(input);
  return new Promise<File[]>((resolve, reject) => {
    input.onchange = () => resolve([...(input.files ?? [])]);
    input.oncancel = () => reject(new PickError('E_PICKER_CANCELLED'));
    input.click();
  }).finally(() => input.remove());
}

/** The address of a file in memory carries the file's name, which tells a GIF and names the upload. */
const toAddress = (file: Blob, name: string) => `${URL.createObjectURL(file)}#/${encodeURIComponent(name)}`;

async function redraw(file: Blob, { maxSize, quality }: Reduction, type: string): Promise<Blob> {
  const bitmap = await createImageBitmap(file);
  const scale = Math.min(1, maxSize / Math.max(bitmap.width, bitmap.height));
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(bitmap.width * scale);
  canvas.height = Math.round(bitmap.height * scale);
  const context = canvas.getContext('2d')!;
  if (type === 'image/jpeg') {
    // JPEG has no transparency: without a white ground, clear parts would turn black.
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

const readData = (file: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result).split(',')[1] ?? '');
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
        const photo = isCompressed ? await redraw(file, compress, type) : file;
        return {
          path: toAddress(photo, file.name),
          mime: photo.type,
          ...(includeData && { data: await readData(photo) }),
        };
      }),
    );
  },
  isPicking: () => false,
  reduce: async (path, reduction) => {
    const source = await (await fetch(path)).blob();
    const name = `${decodeURIComponent(getFileName(path)).replace(/\.\w+$/, '')}.jpg`;
    return toAddress(await redraw(source, reduction, 'image/jpeg'), name);
  },
  makeForm: async (field, { uri, type, name }) => {
    const content = await (await fetch(uri)).blob();
    const form = new FormData();
    form.append(field, new Blob([content], { type }), decodeURIComponent(name));
    return form;
  },
};
