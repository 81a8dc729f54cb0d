/*
 * Checks what the gallery functions pass to a form's handlers: insertions, upload bodies, failures
 * and the request for permission. `pick` mocks `gallery` and `Toast`, and its `open` starts a pick
 * whose handlers all write to one array, `calls`, so a test can check their order. GIFs and broken
 * photos finish by themselves, while the other photos stay in `gallery.reduce` until the test
 * calls `reduce`.
 */
import { waitFor } from '@testing-library/react-native';
import { Platform } from 'react-native';

import { gallery, type PickedPhoto, type UploadFile } from '@/platform/gallery';
import { PickError } from '@/platform/photoFile';
import { Toast } from '@/ui/overlays/Toast';

import { openImageGallery, openThumbnailImageGallery } from './imagePicking';

// `told` is compared with all toasts since the mock was made, so no calls may remain from an
// earlier test. This also puts back the replaced `Platform.OS`.
afterEach(() => jest.restoreAllMocks());

/**
 * Lets the user pick photos with these names. "broken" can't be reduced, and the others wait for a call of `reduce`.
 */
function pick(...names: string[]) {
  jest
    .spyOn(gallery, 'pick')
    .mockResolvedValue(names.map((name): PickedPhoto => ({ path: `/photos/${name}`, mime: 'image/gif' })));
  let reduce = () => undefined as void;
  // The promise runs this function at once, so `reduce` is the resolver before `pick` returns. One
  // call releases every photo, even one that reaches the mock later.
  const mayReduce = new Promise<void>((resolve) => (reduce = resolve));
  jest.spyOn(gallery, 'reduce').mockImplementation(async (path) => {
    if (path.includes('broken')) throw new Error('unreadable');
    await mayReduce;
    return path.replace('photos', 'reduced');
  });
  // A plain object stands in for the form, so that `toEqual` can compare the field and the file.
  jest
    .spyOn(gallery, 'makeForm')
    .mockImplementation(async (field, file) => ({ field, file }) as unknown as FormData);
  const toast = jest.spyOn(Toast, 'show').mockImplementation(() => undefined);

  const calls: unknown[] = [];
  const note = (call: unknown) => calls.push(call);
  const open = (
    options: { isMultiple?: boolean; lastImageIdx?: number; target?: string },
    openGallery = openImageGallery,
  ) =>
    openGallery({
      ...options,
      insertItemPos: 2,
      insertCursorPos: 7,
      topicType: 13,
      handleImageDataSet: note,
      handleImageUpload: note,
      // Copies the toast texts at the moment of the failure, which shows that the toast came
      // before this call.
      handleImageFail: (photo) => note({ failed: photo, told: toast.mock.calls.flat() }),
    });
  return { calls, open, reduce: () => reduce() };
}

const makeBody = (file: UploadFile) => ({ field: 'image_file', file });
const place = { insertItemPos: 2, insertCursorPos: 7 };
const reduced = (name: string) => ({ uri: `/reduced/${name}`, type: 'image/JPEG', name });
const told = ['이미지가 등록되지 않았습니다.\n다시 시도해 주세요.'];

test('photos enter the form when they are picked. Each one is then uploaded or reported as failed under its index', async () => {
  const { calls, open, reduce } = pick('a.jpg', 'PHOTO.GIF', 'broken.jpg', 'b.jpg');
  open({ isMultiple: true, lastImageIdx: 4 });
  // Four insertions, the upload of the GIF, which skips the reduction, and the failure of the
  // broken photo make six calls.
  await waitFor(() => expect(calls).toHaveLength(6));
  const gif = { uri: '/photos/PHOTO.GIF', type: 'image/gif', name: 'PHOTO.GIF' };
  // The indexes start at max(0, 4) + 1 = 5, so the four photos get 5 to 8. The last photo is
  // inserted first, under 8. This needs `lastUsedIdx` to be at most 4, so no earlier test in this
  // file may use up higher indexes.
  expect(calls.slice(0, 4)).toEqual([
    { ...place, isFirstItem: true, 8: { imagePath: '/photos/b.jpg' } },
    { ...place, isFirstItem: false, 7: { imagePath: '/photos/broken.jpg' } },
    { ...place, isFirstItem: false, 6: { imagePath: '/photos/PHOTO.GIF' } },
    { ...place, isFirstItem: false, 5: { imagePath: '/photos/a.jpg' } },
  ]);
  expect(calls.slice(4)).toEqual(
    expect.arrayContaining([
      { idx: 6, type: 13, body: makeBody(gif) },
      { failed: { idx: 7 }, told },
    ]),
  );
  // `b.jpg` is waiting in the mock, and `a.jpg` is queued behind it in the task limiter. The
  // single call lets both finish.
  reduce();
  await waitFor(() => expect(calls).toHaveLength(8));
  expect(calls.slice(6)).toEqual(
    expect.arrayContaining([
      { idx: 8, type: 13, body: makeBody(reduced('b.jpg')) },
      { idx: 5, type: 13, body: makeBody(reduced('a.jpg')) },
    ]),
  );
});

test('photos of two picks never get the same index, even if both picks start from the same last index', async () => {
  const { calls, open } = pick('a.jpg', 'b.jpg');
  open({ isMultiple: true, lastImageIdx: 100 });
  open({ isMultiple: true, lastImageIdx: 100 });
  // `reduce` is never called here, so the four calls are insertions only. The first pick takes 101
  // and 102 and remembers 102, so the second one starts at 103.
  await waitFor(() => expect(calls).toHaveLength(4));
  // Merging the calls would lose a key if two photos had the same index.
  expect(Object.keys(Object.assign({}, ...calls))).toEqual(
    expect.arrayContaining(['101', '102', '103', '104']),
  );
});

test('if the user picks too many photos, only the first ten are used, and a toast explains that', async () => {
  const { calls, open } = pick(...Array.from({ length: 15 }, (_, index) => `${index}.gif`));
  open({ isMultiple: true });
  // Ten of the 15 photos remain, and each GIF causes one insertion and one upload.
  await waitFor(() => expect(calls).toHaveLength(20));
  expect(calls[0]).toMatchObject({ isFirstItem: true });
  // The index depends on the picks of earlier tests, so only the values are compared. `9.gif` is
  // the last photo kept, and so the first one inserted.
  expect(Object.values(calls[0]!)).toContainEqual({ imagePath: '/photos/9.gif' });
  expect(Toast.show).toHaveBeenCalledWith('사진은 한 번에 10장까지 첨부할 수 있습니다.');
});

test('a single photo is reported with the input for which it was picked', async () => {
  const { calls, open, reduce } = pick('a.jpg');
  open({ target: 'comment' });
  reduce();
  await waitFor(() => expect(calls).toHaveLength(2));
  const imagePath = '/photos/a.jpg';
  expect(calls).toEqual([
    { ...place, isFirstItem: true, imagePath },
    { target: 'comment', imagePath, type: 13, body: makeBody(reduced('a.jpg')) },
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
  const ignore = jest.fn();
  openImageGallery({
    handleImageDataSet: ignore,
    handleImageUpload: ignore,
    handleImageFail: ignore,
    handlePermissionPress,
  });
  await waitFor(() => expect(picking).toHaveBeenCalled());
  // `waitFor` only shows that the picker was called. The rejection is handled in later microtasks,
  // which must have run before zero calls can mean anything.
  await new Promise(setImmediate);
  expect(handlePermissionPress).toHaveBeenCalledTimes(times);
});

test('the picture of a cafe is reduced, and uploaded in its own form field', async () => {
  const { calls, open, reduce } = pick('a.jpg');
  open({}, openThumbnailImageGallery);
  reduce();
  await waitFor(() => expect(calls).toHaveLength(2));
  expect(calls[1]).toMatchObject({ body: { field: 'thumbnail', file: reduced('a.jpg') } });
});
