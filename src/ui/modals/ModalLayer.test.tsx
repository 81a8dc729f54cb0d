/*
 * Runs the modals with fake timers and checks what is on screen and which callbacks fire. The same
 * two tests run for `BottomPopup` and `CenterModal`. A second group puts both into one screen with
 * a fake navigation object, and checks that closing the first opens the second only while that
 * screen is visible. The last tests cover the frozen content of `CenterModal` and the height of
 * `BottomPopup`. Animations end only when `endMotion` runs the timers.
 */
import { NavigationContext } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState, type ContextType } from 'react';
import { DeviceEventEmitter, Text } from 'react-native';

import { BottomPopup } from './BottomPopup';
import { CenterModal } from './CenterModal';

// Hooks at file level run before those of a `describe` block, so the fake timers are already
// installed when the nested `beforeEach` calls `endMotion`.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const endMotion = () => act(() => jest.runAllTimers());

describe.each([
  ['BottomPopup', BottomPopup],
  ['CenterModal', CenterModal],
])('%s', (_, Frame) => {
  test('calls handleNextModalShow once, after the closing animation', () => {
    const handleNextModalShow = jest.fn();
    const frame = (isShow: boolean) => (
      <Frame isShow={isShow} handleClose={jest.fn()} handleNextModalShow={handleNextModalShow}>
        <Text>내용</Text>
      </Frame>
    );
    render(frame(false));
    expect(screen.queryByText('내용')).toBeNull();
    screen.rerender(frame(true));
    screen.rerender(frame(false));
    expect(handleNextModalShow).not.toHaveBeenCalled();
    endMotion();
    expect(screen.queryByText('내용')).toBeNull();
    expect(handleNextModalShow).toHaveBeenCalledTimes(1);
  });

  test('closes on a tap on the backdrop and on the back key', () => {
    const handleClose = jest.fn();
    render(
      <Frame isShow handleClose={handleClose}>
        <Text>내용</Text>
      </Frame>,
    );
    fireEvent.press(screen.getByTestId('backdrop'));
    act(() => void DeviceEventEmitter.emit('hardwareBackPress'));
    // One call comes from the press and one from the back key. `isShow` stays true because the
    // mock changes no state, so the modal is still open for the second event.
    expect(handleClose).toHaveBeenCalledTimes(2);
  });
});

describe('while another screen covers the screen of the modal', () => {
  let isFocused = true;
  const listeners = new Set<() => void>();
  const navigation = {
    isFocused: () => isFocused,
    // The event name is ignored, so `cover` calls every listener for both directions. `isFocused`
    // must therefore change before the listeners run.
    addListener(_: string, listener: () => void) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  } as unknown as ContextType<typeof NavigationContext>;

  function cover(isCovered: boolean): void {
    isFocused = !isCovered;
    act(() => listeners.forEach((listener) => listener()));
    endMotion();
  }

  function close(): void {
    // An open modal can hide this button from accessibility, and the query would then miss it
    // without the option.
    fireEvent.press(screen.getByText('닫기', { includeHiddenElements: true }));
    endMotion();
  }

  const onGone = jest.fn();

  function Dialogs() {
    const [shown, setShown] = useState<'first' | 'second'>();
    const openSecond = () => {
      onGone();
      setShown('second');
    };
    return (
      <NavigationContext value={navigation}>
        <Text onPress={() => setShown('first')}>열기</Text>
        <Text onPress={() => setShown(undefined)}>닫기</Text>
        <BottomPopup isShow={shown === 'first'} handleClose={jest.fn()} handleNextModalShow={openSecond}>
          <Text>처음</Text>
        </BottomPopup>
        <CenterModal isShow={shown === 'second'} handleClose={jest.fn()}>
          <Text>다음</Text>
        </CenterModal>
      </NavigationContext>
    );
  }

  // Checks both texts, so `expectShown('다음')` also proves that the first modal is gone, and
  // `expectShown()` that neither is visible.
  const expectShown = (...texts: string[]) =>
    expect(['처음', '다음'].filter((text) => screen.queryByText(text))).toEqual(texts);

  beforeEach(() => {
    onGone.mockClear();
    // `isFocused` outlives a test, so this restores the uncovered state even if the previous test
    // stopped halfway.
    cover(false);
    render(<Dialogs />);
    fireEvent.press(screen.getByText('열기'));
    cover(true);
    expectShown();
    expect(onGone).not.toHaveBeenCalled();
  });

  test('a modal that is closed then reports it once, and the next one waits until the screen is visible', () => {
    close();
    expectShown();
    cover(false);
    expectShown('다음');
    expect(onGone).toHaveBeenCalledTimes(1);
  });

  test('a modal that stays open appears again with its screen, and reports nothing until it is closed', () => {
    cover(false);
    expectShown('처음');
    expect(onGone).not.toHaveBeenCalled();
    close();
    expectShown('다음');
    expect(onGone).toHaveBeenCalledTimes(1);
  });
});

test('a centered modal ignores new content until it opens again', () => {
  const frame = (isShow: boolean, text: string) => (
    <CenterModal isShow={isShow} handleClose={jest.fn()}>
      <Text>{text}</Text>
    </CenterModal>
  );
  render(frame(true, '처음'));
  screen.rerender(frame(true, '나중'));
  expect(screen.getByText('처음')).toBeTruthy();
  screen.rerender(frame(false, '닫힘'));
  // No timers run since the closing, so this also covers a modal that reopens during its closing
  // animation.
  screen.rerender(frame(true, '나중'));
  expect(screen.getByText('나중')).toBeTruthy();
});

test.each([
  [{}, '65%' as const],
  [{ popupHeight: 400 }, 400],
  [{ popupHeight: '75%' as const }, '75%' as const],
  [{ popupHeight: 400, isHeightAuto: true }, 'auto' as const],
])('a bottom popup with %j is %s high', (inputs, height) => {
  render(
    <BottomPopup isShow handleClose={jest.fn()} {...inputs}>
      <Text>내용</Text>
    </BottomPopup>,
  );
  // Two steps up from the text must reach the sheet's `View`. Another wrapper in `BottomPopup`
  // would break this.
  expect(screen.getByText('내용').parent?.parent).toHaveStyle({ height });
});
