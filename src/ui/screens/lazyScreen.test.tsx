import { focusManager, onlineManager } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import * as platformFlags from '@/core/config/platformFlags';
import { errorReporter } from '@/platform/errorReporter';

import { lazyScreen } from './lazyScreen';

jest.mock('@/core/analytics/eventLog');
jest.mock('@/core/config/platformFlags', () => ({ __esModule: true, isWeb: false }));

afterEach(() => {
  jest.restoreAllMocks();
  jest.useRealTimers();
});

const loaded = { default: () => <Text>화면</Text> };

test('on a phone, a screen that cannot be loaded is reported as a crash, and can be tried again', async () => {
  const report = jest.spyOn(errorReporter, 'captureException').mockReturnValue();
  const failure = new TypeError('undefined is not a function');
  const load = jest.fn(async () => loaded).mockRejectedValueOnce(failure);
  const Screen = lazyScreen(load);
  render(<Screen />);

  await screen.findByText('시스템 오류가 발생했습니다.');
  expect(report.mock.calls).toEqual([[failure, { level: 'fatal' }]]);

  fireEvent.press(screen.getByRole('button'));
  await screen.findByText('화면');
});

test('in a browser, a host that fails is asked ever more rarely, and at once when the line or the app is back', async () => {
  jest.replaceProperty(platformFlags, 'isWeb', true);
  jest.useFakeTimers();
  jest.spyOn(Math, 'random').mockReturnValue(1);
  const failure = new Error('The host is down.');
  jest.spyOn(globalThis, 'fetch').mockRejectedValue(failure);
  const load = jest.fn(async () => loaded).mockRejectedValue(failure);
  const Screen = lazyScreen(load);
  render(<Screen />);

  async function expectPauses(...pauses: number[]) {
    for (const pause of pauses) {
      load.mockClear();
      await act(() => jest.advanceTimersByTimeAsync(pause - 1));
      expect(load).not.toHaveBeenCalled();
      await act(() => jest.advanceTimersByTimeAsync(1));
      expect(load).toHaveBeenCalledTimes(1);
    }
  }
  await act(() => jest.advanceTimersByTimeAsync(0));
  await expectPauses(3000, 6000, 12_000, 24_000, 48_000, 60_000, 60_000);
  for (const comeBack of [
    () => focusManager.onFocus(),
    () => [false, true].forEach((isOnline) => onlineManager.setOnline(isOnline)),
  ]) {
    load.mockClear();
    await act(async () => comeBack());
    expect(load).toHaveBeenCalledTimes(1);
    await expectPauses(3000, 6000);
  }

  load.mockResolvedValue(loaded);
  await act(() => jest.advanceTimersByTimeAsync(12_000));
  expect(screen.getByText('화면')).toBeOnTheScreen();
});
