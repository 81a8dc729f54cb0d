/*
 * Checks how long a toast stays, how far it is from the bottom edge, and on which system the app
 * announces it. Fake timers let the tests step through the two seconds and the fade-out without
 * waiting.
 */
import { act, render, screen } from '@testing-library/react-native';
import { AccessibilityInfo, DeviceEventEmitter, Platform, StyleSheet } from 'react-native';

import { Toast, ToastView, type ToastIcon } from './Toast';

beforeEach(() => jest.useFakeTimers());
afterEach(() => {
  jest.useRealTimers();
  // This also puts back the `Platform.OS` that the last test replaces.
  jest.restoreAllMocks();
});

const pass = (time: number) => act(() => jest.advanceTimersByTime(time));
const show = (message: string, icon?: ToastIcon) => act(() => Toast.show(message, icon));

test('a message stays for two seconds after the last one was shown', () => {
  // No view is mounted yet, so this message is dropped and does not appear later.
  Toast.show('너무 이른 글');
  render(<ToastView />);
  expect(screen.queryByText('너무 이른 글')).toBeNull();

  show('첫 번째');
  pass(1500);
  show('두 번째');
  expect(screen.queryByText('첫 번째')).toBeNull();
  // 3400 ms have passed since the first message. Its timer would have ended 500 ms after the
  // second one appeared, so it must not hide the second.
  pass(1900);
  expect(screen.getByText('두 번째')).toBeOnTheScreen();
  pass(500);
  expect(screen.queryByText('두 번째')).toBeNull();
});

test('a message is shown for its full time, even if the previous one was still fading out', () => {
  render(<ToastView />);
  show('첫 번째');
  // One millisecond past the two seconds, the first message is still fading out.
  pass(2001);
  show('두 번째');
  pass(1900);
  expect(screen.getByText('두 번째')).toBeOnTheScreen();
  pass(500);
  expect(screen.queryByText('두 번째')).toBeNull();
});

test('a toast is right above the keyboard while the keyboard is open', () => {
  const moveKeyboard = (way: 'Show' | 'Hide') =>
    act(() => void DeviceEventEmitter.emit(`keyboardDid${way}`, { endCoordinates: { height: 300 } }));
  render(<ToastView />);
  const getDistance = () =>
    StyleSheet.flatten(screen.UNSAFE_root.findAllByProps({ role: 'status' })[0]?.props.style).paddingBottom;
  expect(getDistance()).toBe(100);
  moveKeyboard('Show');
  show('글');
  pass(3000);
  // The message is gone by now, but the distance still follows the keyboard.
  expect(getDistance()).toBe(16);
  moveKeyboard('Hide');
  expect(getDistance()).toBe(100);
});

test.each([
  ['ios', ['글']],
  ['android', []],
] as const)('on %s the app lets the screen reader read %j aloud', (system, words) => {
  jest.replaceProperty(Platform, 'OS', system);
  const announce = jest.spyOn(AccessibilityInfo, 'announceForAccessibility').mockClear();
  render(<ToastView />);
  show('글');
  // `flat` turns the argument lists of the calls into one list of words.
  expect(announce.mock.calls.flat()).toEqual(words);
});
