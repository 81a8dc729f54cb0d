/*
 * Switches the `onlineManager` of React Query between offline and online and reads the position
 * and colour of the banner's strip at chosen moments of a fake clock.
 */
import { onlineManager } from '@tanstack/react-query';
import { act, render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';

import { OfflineBanner } from './OfflineBanner';

const LOST = '네트워크 연결을 확인해주세요';
const BACK = '네트워크가 다시 연결되었습니다';
const GREY = expect.stringContaining('102, 102, 102');
const GREEN = expect.stringContaining('128, 234, 122');

/**
 * Searches the whole tree for the host view, because the strip stays mounted while hidden. It
 * counts as shown when its vertical offset rounds to 0.
 */
function getStrip() {
  const [strip] = screen.UNSAFE_root.findAll(
    ({ type, props }) => String(type) === 'View' && props.role === 'status',
  );
  const { transform, backgroundColor } = StyleSheet.flatten(strip!.props.style);
  const isShown = Math.round(transform[0].translateY) === 0;
  return { isShown, backgroundColor };
}

function setOnline(isOnline: boolean, thenWait: number): void {
  act(() => onlineManager.setOnline(isOnline));
  act(() => jest.advanceTimersByTime(thenWait));
}

beforeEach(() => {
  jest.useFakeTimers();
  render(<OfflineBanner />);
});
// `onlineManager` is shared by the whole module, so an offline state would leak into the next
// test.
afterEach(() => {
  act(() => onlineManager.setOnline(true));
  jest.useRealTimers();
});

test('the banner is grey while the device is offline, then green, and disappears after two seconds', () => {
  expect(getStrip().isShown).toBe(false);
  expect(screen.queryByText(LOST)).toBeNull(); // Screen readers can't find the text of the hidden banner.
  setOnline(false, 1500);
  screen.getByText(LOST);
  expect(getStrip()).toEqual({ isShown: true, backgroundColor: GREY });
  // One millisecond before the two seconds are over, the green banner must still be there.
  setOnline(true, 1999);
  screen.getByText(BACK);
  expect(getStrip()).toEqual({ isShown: true, backgroundColor: GREEN });
  act(() => jest.advanceTimersByTime(3000));
  expect(getStrip()).toEqual({ isShown: false, backgroundColor: GREY });
});

test('the banner stays if the device goes offline again', () => {
  setOnline(false, 1500);
  setOnline(true, 1000);
  // The connection was back for only 1000 ms. The 5000 ms that follow would reveal a hide left
  // pending from that moment.
  setOnline(false, 5000);
  screen.getByText(LOST);
  expect(getStrip()).toEqual({ isShown: true, backgroundColor: GREY });
});
