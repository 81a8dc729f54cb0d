import { File, Paths } from 'expo-file-system';
import { saveToLibraryAsync } from 'expo-media-library/legacy';

import type { PhotoLibrary } from './photoLibrary';

export const photoLibrary: PhotoLibrary = {
  save: async (address) => {
    // The library takes no file without an extension, and an address need not have one.
    const file = await File.downloadFileAsync(address, new File(Paths.cache, `${Date.now()}.png`));
    try {
      await saveToLibraryAsync(file.uri);
    } finally {
      file.delete();
    }
  },
};
