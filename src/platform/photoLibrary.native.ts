import { File, Paths } from 'expo-file-system';
import { saveToLibraryAsync } from 'expo-media-library/legacy';

import type { PhotoLibrary } from './photoLibrary';

export const photoLibrary: PhotoLibrary = {
  save: async (address) => {
    // The photo library only accepts files with an extension such as ".png". The address may have none.
    const file = await File.downloadFileAsync(address, new File(Paths.cache, `${Date.now()}.png`));
    try {
      await saveToLibraryAsync(file.uri);
    } finally {
      file.delete();
    }
  },
};
