/*
 * Runs `savePicture` together with its real permission step, and replaces only the platform calls
 * around them. A row sets the Android version, the answer to the permission request and the
 * outcome of the save, then lists the expected toasts and alerts.
 */
import { Alert, PermissionsAndroid, Platform } from 'react-native';

import { photoLibrary } from '@/platform/photoLibrary';
import { Toast } from '@/ui/overlays/Toast';

import { savePicture } from './savePicture';

afterEach(() => jest.restoreAllMocks());

const SAVED = '이미지 저장 완료';
const FAILED = '이미지 저장 실패';
const REFUSED = 'Grant Me Permission to save Image';

test.each([
  ['an old phone with the permission', 29, 'granted', 'works', [SAVED], []],
  ['an old phone without the permission', 29, 'denied', 'works', [], [REFUSED]],
  ['an old phone that cannot ask', 29, 'fails', 'works', [], ['Failed to save Image: no dialog']],
  ['a phone that needs no permission', 33, 'denied', 'works', [SAVED], []],
  ['a picture that cannot be fetched', 33, 'denied', 'fails', [FAILED], []],
] as const)('saving on %s', async (_, version, answer, library, toasts, alerts) => {
  jest.spyOn(Platform, 'Version', 'get').mockReturnValue(version);
  const asking = jest.spyOn(PermissionsAndroid, 'request');
  // With version 33 the answer "denied" must have no effect, because the request is skipped.
  if (answer === 'fails') asking.mockRejectedValue(new Error('no dialog'));
  else asking.mockResolvedValue(answer);
  const saving = jest.spyOn(photoLibrary, 'save').mockResolvedValue();
  if (library === 'fails') saving.mockRejectedValue(new Error('404'));
  const show = jest.spyOn(Toast, 'show');
  const alert = jest.spyOn(Alert, 'alert').mockImplementation();

  await savePicture('https://image.kavrin.localhost/car.png');
  expect(show.mock.calls.map(([message]) => message)).toEqual(toasts);
  expect(alert.mock.calls.map(([, message]) => message)).toEqual(alerts);
  // An alert comes from the permission step, which ends the attempt before the library is called.
  // A rejected save still counts as one call.
  expect(saving).toHaveBeenCalledTimes(alerts.length ? 0 : 1);
});
