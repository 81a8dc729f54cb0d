import { getFileName } from './photoFile';

/** Safari reads the file only some time after the click that downloads it. */
const DOWNLOAD_TIME = 40_000;

export type PhotoLibrary = {
  /** Fetches a picture and keeps it among the user's own photos. Browsers download it. */
  save(address: string): Promise<void>;
};

export const photoLibrary: PhotoLibrary = {
  save: async (address) => {
    const reply = await fetch(address);
    if (!reply.ok) throw new Error(`The picture cannot be fetched: ${reply.status}`);
    const file = URL.createObjectURL(await reply.blob());
    const link = document.createElement('a');
    link.href = file;
    link.download = getFileName(new URL(address, globalThis.location.href).pathname);
    link.click();
    setTimeout(() => URL.revokeObjectURL(file), DOWNLOAD_TIME);
  },
};
