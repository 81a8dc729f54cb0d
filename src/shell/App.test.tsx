/*
 * Checks that the app does not wait forever for a stored session that cannot be read.
 */
import { act, render } from '@testing-library/react-native';

import { storage } from '@/core/state/storage';

import type * as AppModule from './App';

const mockFirstScreen = jest.fn(() => null);
jest.mock('./AppContainer', () => ({ AppContainer: () => mockFirstScreen() }));
jest.mock('@/platform/network', () => ({ watchConnection: () => undefined }));
jest.mock('./startUp', () => ({ startServicesAfterFirstRender: jest.fn() }));

test('if the storage never answers, the first screen appears after five seconds', async () => {
  jest.useFakeTimers();
  // This promise never settles, like a storage that hangs.
  jest.spyOn(storage, 'getItem').mockReturnValue(new Promise(() => {}));
  jest.spyOn(console, 'error').mockImplementation();
  // `App` is loaded only here, so that even code that runs on import meets the blocked storage.
  const { Root } = jest.requireActual<typeof AppModule>('./App');
  render(<Root />);
  await act(() => jest.advanceTimersByTimeAsync(4900));
  expect(mockFirstScreen).not.toHaveBeenCalled();
  // Together with the 4900 above, this makes exactly 5000 milliseconds.
  await act(() => jest.advanceTimersByTimeAsync(100));
  expect(mockFirstScreen).toHaveBeenCalled();
});
