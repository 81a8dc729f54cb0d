import { getFileName } from './photoFile';

/** Milliseconds until the file is deleted from the memory. Safari begins to read it only some time after the click. */
const DOWNLOAD_TIME = 40_000;

export type PhotoLibrary = {
  /** Saves the picture at this address to the user's photo library. Browsers download it as a file instead. */
  save(address: string): Promise<void>;
};

export const photoLibrary: PhotoLibrary = {
  save: async (address) => {
    const response = await fetch(address);
    if (!response.ok) throw new Error(`The picture cannot be fetched: ${response.status}`);
    const fileUrl = URL.createObjectURL(await response.blob());
    const link = document.createElement('a');
    link.href = fileUrl;
    link.download = getFileName(new URL(address, globalThis.location.href).pathname);
    link.click();
    setTimeout(() => URL.revokeObjectURL(fileUrl), DOWNLOAD_TIME);
  },
};
