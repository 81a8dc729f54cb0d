import { waitFor } from '@testing-library/react-native';
import { Platform } from 'react-native';

import { gallery, type PickedPhoto, type UploadFile } from '@/platform/gallery';
import { PickError } from '@/platform/photoFile';

import { openImageGallery, openThumbnailImageGallery } from './imagePicking';

afterEach(() => jest.restoreAllMocks());

/** Picks the named photos. Each reduction takes the given time; without one it fails. */
function pick(names: string[], times: Record<string, number> = {}) {
  jest
    .spyOn(gallery, 'pick')
    .mockResolvedValue(names.map((name): PickedPhoto => ({ path: `/photos/${name}`, mime: 'image/gif' })));
  jest.spyOn(gallery, 'reduce').mockImplementation(async (path) => {
    const name = path.split('/').at(-1)!;
    await new Promise((resolve) => setTimeout(resolve, times[name] ?? 0));
    if (times[name] === undefined) throw new Error('unreadable');
    return `/reduced/${name}`;
  });
  jest
    .spyOn(gallery, 'makeForm')
    .mockImplementation(async (field, file) => ({ field, file }) as unknown as FormData);

  const calls: unknown[] = [];
  const open = (options: { isMultiple?: boolean; lastImageIdx?: number; target?: string }) =>
    openImageGallery({
      ...options,
      insertItemPos: 2,
      insertCursorPos: 7,
      topicType: 13,
      handleImageDataSet: (payload) => calls.push(payload),
      handleImageUpload: (request) => calls.push(request),
    });
  return { calls, open };
}

const makeBody = (file: UploadFile) => ({ field: 'image_file', file });
const place = { insertItemPos: 2, insertCursorPos: 7 };
const reduced = (name: string) => ({ uri: `/reduced/${name}`, type: 'image/JPEG', name });

test('photos are handed over by their index, whatever their reductions take', async () => {
  const names = ['a.jpg', 'PHOTO.GIF', 'broken.jpg', 'b.jpg'];
  const { calls, open } = pick(names, { 'a.jpg': 0, 'b.jpg': 30 });
  open({ isMultiple: true, lastImageIdx: 4 });
  await waitFor(() => expect(calls).toHaveLength(6));
  const gif = { uri: '/photos/PHOTO.GIF', type: 'image/gif', name: 'PHOTO.GIF' };
  expect(calls).toEqual([
    { ...place, isFirstItem: true, 5: { imagePath: '/reduced/b.jpg' } },
    { idx: 5, type: 13, body: makeBody(reduced('b.jpg')) },
    { ...place, isFirstItem: false, 7: { imagePath: '/photos/PHOTO.GIF' } },
    { idx: 7, type: 13, body: makeBody(gif) },
    { ...place, isFirstItem: false, 8: { imagePath: '/reduced/a.jpg' } },
    { idx: 8, type: 13, body: makeBody(reduced('a.jpg')) },
  ]);
});

test('when the first photo cannot be read, the next one cuts the text in its place', async () => {
  const { calls, open } = pick(['a.jpg', 'broken.jpg'], { 'a.jpg': 0 });
  open({ isMultiple: true });
  await waitFor(() => expect(calls).toHaveLength(2));
  expect(calls[0]).toEqual({ ...place, isFirstItem: true, 2: { imagePath: '/reduced/a.jpg' } });
});

test('a single photo goes to the input that asked for it', async () => {
  const { calls, open } = pick(['a.jpg'], { 'a.jpg': 0 });
  open({ target: 'comment' });
  await waitFor(() => expect(calls).toHaveLength(2));
  expect(calls).toEqual([
    { ...place, isFirstItem: true, imagePath: '/reduced/a.jpg' },
    { target: 'comment', type: 13, body: makeBody(reduced('a.jpg')) },
  ]);
});

test.each([
  ['ios', 'E_PERMISSION_MISSING', 1],
  ['ios', 'E_PICKER_CANCELLED', 0],
  ['android', 'E_PERMISSION_MISSING', 0],
] as const)('on %s, %s opens the permission guide %i times', async (os, code, times) => {
  jest.replaceProperty(Platform, 'OS', os);
  const picking = jest.spyOn(gallery, 'pick').mockRejectedValue(new PickError(code));
  const handlePermissionPress = jest.fn();
  openImageGallery({ handleImageDataSet: jest.fn(), handleImageUpload: jest.fn(), handlePermissionPress });
  await Promise.allSettled(picking.mock.results.map(({ value }) => value));
  expect(handlePermissionPress).toHaveBeenCalledTimes(times);
});

test.each([
  ['ios', '/library/1.png'],
  ['android', '/cache/cafe.png'],
] as const)('on %s a thumbnail is uploaded from %s', async (os, uri) => {
  jest.replaceProperty(Platform, 'OS', os);
  pick([]);
  const pickedImage = { path: '/cache/cafe.png', mime: 'image/png', sourceURL: '/library/1.png' };
  jest.mocked(gallery.pick).mockResolvedValue([pickedImage]);
  expect(await openThumbnailImageGallery()).toEqual({
    pickedImage,
    pickedImageFormData: { field: 'thumbnail', file: { uri, type: 'image/png', name: 'cafe.png' } },
  });
});
