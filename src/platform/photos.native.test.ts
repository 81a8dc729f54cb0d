/*
 * Checks how the phone gallery resizes and picks photos, and how the photo library saves a
 * picture, with the Expo modules replaced by mocks. The mocked manipulator writes the size limit,
 * format and quality into the path it returns, so a test can compare settings as text without
 * decoding an image. Each test sets the answers of the mocks it needs before it calls the real
 * `gallery` or `photoLibrary`.
 */
import { File } from 'expo-file-system';
import { ImageManipulator } from 'expo-image-manipulator';
import { launchImageLibraryAsync } from 'expo-image-picker';
import { saveToLibraryAsync } from 'expo-media-library/legacy';
import { Platform } from 'react-native';

import { gallery } from './gallery.native';
import { photoLibrary } from './photoLibrary.native';

jest.mock('expo-image-picker', () => ({
  launchImageLibraryAsync: jest.fn(),
  UIImagePickerPreferredAssetRepresentationMode: {},
}));
jest.mock('expo-image-manipulator', () => ({
  ImageManipulator: { manipulate: jest.fn() },
  SaveFormat: { JPEG: 'jpeg', PNG: 'png' },
}));
jest.mock('expo-media-library/legacy', () => ({ saveToLibraryAsync: jest.fn() }));
jest.mock('expo-file-system', () => ({
  Paths: { cache: 'cache' },
  File: class {
    /**
     * Hands back the target itself, so the address that reaches `saveToLibraryAsync` is the one
     * `photoLibrary` has built from folder and name.
     */
    static async downloadFileAsync(_address: string, target: object): Promise<object> {
      return target;
    }
    uri: string;
    constructor(folder: string, name: string) {
      this.uri = `${folder}/${name}`;
    }
    /**
     * Has to exist on the prototype, because `jest.spyOn` can only wrap a method that is there.
     */
    delete() {}
  },
}));

// Also puts back `Platform.OS`, which one test replaces.
afterEach(() => jest.restoreAllMocks());

/** Mocks the resizing of photos. The name of each written file contains the settings with which it was made. */
function mockPhotos(): void {
  jest.mocked(ImageManipulator.manipulate).mockImplementation((_source, { maxWidth, maxHeight } = {}) => {
    const image = {
      release: jest.fn(),
      saveAsync: async ({ format, compress }: { format: string; compress: number }) => ({
        uri: `within ${maxWidth} × ${maxHeight}, ${format} ${compress}`,
      }),
    };
    // The object has only the members these tests need; `as never` lets it pass for the library's
    // full type.
    return { renderAsync: async () => image, release: jest.fn() } as never;
  });
}

test('a photo for an upload is a JPEG that fits into a square', async () => {
  mockPhotos();
  expect(await gallery.reduce('photo', { maxSize: 1280, quality: 0.3 })).toBe('within 1280 × 1280, jpeg 0.3');
});

test('when picked photos are compressed, a GIF stays as it is and a PNG stays a PNG', async () => {
  jest.replaceProperty(Platform, 'OS', 'ios');
  mockPhotos();
  jest.mocked(launchImageLibraryAsync).mockResolvedValue({
    canceled: false,
    assets: ['gif', 'png'].map((kind) => ({
      uri: `a.${kind}`,
      mimeType: `image/${kind}`,
      width: 0,
      height: 0,
    })),
  });
  expect(await gallery.pick({ maxFiles: 10, compress: { maxSize: 1280, quality: 0.9 } })).toEqual([
    { path: 'a.gif', mime: 'image/gif', sourceURL: 'a.gif' },
    { path: 'within 1280 × 1280, png 0.9', mime: 'image/png', sourceURL: 'a.png' },
  ]);
});

// The picker reports the two cases differently: a cancelled choice resolves with `canceled`, a
// missing permission rejects with Expo's own code. Callers see a rejection in both.
test.each([
  ['E_PICKER_CANCELLED', async () => ({ canceled: true as const, assets: null })],
  ['E_PERMISSION_MISSING', () => Promise.reject({ code: 'ERR_MISSING_PHOTO_LIBRARY_PERMISSION' })],
])('if no photo is picked, the error has the code %s', async (code, answer) => {
  jest.mocked(launchImageLibraryAsync).mockImplementation(answer);
  await expect(gallery.pick({ maxFiles: 1 })).rejects.toMatchObject({ code });
});

test('a downloaded picture is deleted from the cache, even if the photo library refuses it', async () => {
  const remove = jest.spyOn(File.prototype, 'delete');
  jest.mocked(saveToLibraryAsync).mockRejectedValue(new Error('full'));
  await expect(photoLibrary.save('https://image.kavrin.localhost/7')).rejects.toThrow('full');
  // A pattern, because the file name contains the current time.
  expect(saveToLibraryAsync).toHaveBeenCalledWith(expect.stringMatching(/^cache\/.+\.png$/));
  expect(remove).toHaveBeenCalledTimes(1);
});
