import { act, render, screen, within } from '@testing-library/react-native';
import { Keyboard, Modal, Platform, StyleSheet, type KeyboardEventName } from 'react-native';

import { ModalLayer } from '@/ui/modals/ModalLayer';

import { Toast, ToastView, type ToastIcon } from './Toast';

beforeEach(() => jest.useFakeTimers());
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

const pass = (time: number) => act(() => jest.advanceTimersByTime(time));
const show = (message: string, icon?: ToastIcon) => act(() => Toast.show(message, icon));

test('a message stays for two seconds after the last one was shown', () => {
  Toast.show('너무 이른 글');
  render(<ToastView />);
  expect(screen.queryByText('너무 이른 글')).toBeNull();

  show('첫 번째');
  pass(1500);
  show('두 번째');
  expect(screen.queryByText('첫 번째')).toBeNull();
  pass(1900);
  expect(screen.getByText('두 번째')).toBeOnTheScreen();
  pass(500);
  expect(screen.queryByText('두 번째')).toBeNull();
});

test('a message that comes while the last one fades away gets its full time', () => {
  render(<ToastView />);
  show('첫 번째');
  pass(2001);
  show('두 번째');
  pass(1900);
  expect(screen.getByText('두 번째')).toBeOnTheScreen();
  pass(500);
  expect(screen.queryByText('두 번째')).toBeNull();
});

test.each([
  ['android', 'Did'],
  ['ios', 'Will'],
] as const)('on %s notices stand right above the keyboard while it is up', (system, when) => {
  jest.replaceProperty(Platform, 'OS', system);
  const listeners = new Map<KeyboardEventName, () => void>();
  jest.spyOn(Keyboard, 'addListener').mockImplementation((event, listener) => {
    listeners.set(event, listener as () => void);
    return { remove: jest.fn() } as never;
  });
  render(<ToastView />);
  const getDistance = () =>
    StyleSheet.flatten(screen.root.findByProps({ role: 'status' }).props.style).paddingBottom;
  expect(getDistance()).toBe(100);
  act(() => listeners.get(`keyboard${when}Show`)?.());
  show('글');
  pass(3000);
  expect(getDistance()).toBe(16);
  act(() => listeners.get(`keyboard${when}Hide`)?.());
  expect(getDistance()).toBe(100);
});

test('a message shows in the window of an open sheet, and outlasts the sheet', () => {
  const app = (isShow: boolean) => (
    <>
      <ModalLayer isShow={isShow}>{null}</ModalLayer>
      <ToastView />
    </>
  );
  render(app(true));
  show('이미 선택된 차량입니다.');
  expect(screen.getAllByText('이미 선택된 차량입니다.')).toHaveLength(1);
  expect(within(screen.UNSAFE_getByType(Modal)).getByText('이미 선택된 차량입니다.')).toBeOnTheScreen();

  screen.rerender(app(false));
  pass(1000);
  expect(screen.UNSAFE_queryByType(Modal)).toBeNull();
  expect(screen.getByText('이미 선택된 차량입니다.')).toBeOnTheScreen();
  pass(1500);
  expect(screen.queryByText('이미 선택된 차량입니다.')).toBeNull();
});

test('a sheet that opens after a message covers it', () => {
  const app = (isShow: boolean) => (
    <>
      <ModalLayer isShow={isShow}>{null}</ModalLayer>
      <ToastView />
    </>
  );
  render(app(false));
  show('카페 가입이 완료 되었습니다.');
  screen.rerender(app(true));
  expect(screen.getByText('카페 가입이 완료 되었습니다.')).toBeOnTheScreen();
  expect(within(screen.UNSAFE_getByType(Modal)).queryByText('카페 가입이 완료 되었습니다.')).toBeNull();
});
