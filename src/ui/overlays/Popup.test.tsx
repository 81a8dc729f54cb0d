/*
 * Opens dialogs through `Popup` and checks what a button press or the back key does to them.
 * `Popup` only forwards to the mounted `PopupView`, so each test renders that view before it shows
 * anything. The last two tests add a loading overlay or a sheet, to check which layer the back key
 * closes first.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { AxiosError, type AxiosResponse } from 'axios';
import { BackHandler, DeviceEventEmitter, Text } from 'react-native';

import { addBackKeyHandler } from '@/core/navigation/backKey';
import '@/shell/store';
import { ModalLayer } from '@/ui/modals/ModalLayer';

import { LoadingOverlay, LoadingOverlayView } from './LoadingOverlay';
import { Popup, PopupView } from './Popup';
import type { PopupOptions } from './PopupCard';
import { Toast } from './Toast';

/**
 * `act` applies the state change, so the dialog can be queried on the next line.
 */
const show = (options: PopupOptions) => act(() => Popup.show(options));
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

test('options without a button change only the given fields of the open dialog', () => {
  const leftButtonPressed = jest.fn();
  render(<PopupView />);
  show({ title: '첫 제목', leftButtonTitle: '취소', leftButtonPressed });
  // No button title is given while a dialog is open, so these fields are merged into it. The
  // cancel button and its action stay.
  show({ title: '새 제목', description: '설명' });
  expect(screen.queryByText('첫 제목')).toBeNull();
  expect(screen.getByText('설명')).toBeVisible();
  press('취소');
  expect(leftButtonPressed).toHaveBeenCalledTimes(1);
  expect(screen.queryByText('새 제목')).toBeNull();
});

test('a dialog that replaces another one drops all actions of the old dialog', () => {
  const action = jest.fn();
  render(<PopupView />);
  show({
    title: '카페를 폐쇄하시겠습니까?',
    contents: () => <Text>약관</Text>,
    leftButtonTitle: '취소',
    leftButtonPressed: action,
    rightButtonTitle: '폐쇄',
    rightButtonPressed: action,
    callbackWithPopupClose: action,
  });
  // One button title is enough to make this a new dialog. Its options replace the old ones as a
  // whole, and the left button goes too.
  show({ description: '새 공지가 있습니다.', rightButtonTitle: '확인' });
  expect(screen.getAllByRole('button')).toHaveLength(1);
  expect(screen.queryByText('카페를 폐쇄하시겠습니까?')).toBeNull();
  expect(screen.queryByText('약관')).toBeNull();
  press('확인');
  // The same mock serves both buttons and the close callback, so this covers all three.
  expect(action).not.toHaveBeenCalled();
});

test('the dialog is closed and reset before the action of a button runs', () => {
  const calls: string[] = [];
  render(<PopupView />);
  show({
    title: '첫 번째',
    leftButtonTitle: '취소',
    rightButtonTitle: '다음',
    callbackWithPopupClose: () => calls.push('closed'),
    rightButtonPressed: () => {
      calls.push('pressed');
      // The first dialog is already closed here, so `update` opens a second one. If closing came
      // after the action, it would close this new dialog instead.
      Popup.update({ description: '두 번째', rightButtonTitle: '확인' });
    },
  });
  press('다음');
  expect(calls).toEqual(['closed', 'pressed']);
  expect(screen.queryByText('첫 번째')).toBeNull();
  expect(screen.queryByText('취소')).toBeNull();
  press('확인');
  expect(screen.queryByText('두 번째')).toBeNull();
  // The second dialog has no callback of its own, and the one of the first was dropped, so the
  // list has not grown.
  expect(calls).toEqual(['closed', 'pressed']);
});

test('a toast shows the error of an asynchronous action', async () => {
  const toast = jest.spyOn(Toast, 'show').mockReturnValue();
  render(<PopupView />);
  const refused = new AxiosError('', '', undefined, undefined, { status: 409 } as AxiosResponse);
  show({ title: '삭제할까요?', rightButtonTitle: '삭제', rightButtonPressed: () => Promise.reject(refused) });
  press('삭제');
  // The rejection is handled in a promise callback after the press has returned, so the test has
  // to wait for the toast.
  await waitFor(() => expect(toast).toHaveBeenCalledWith('오류가 발생했습니다.'));
});

test('the back key closes one layer at a time, and reaches the screen only when no layer is open', () => {
  const callbackWithPopupClose = jest.fn();
  render(
    <>
      <PopupView />
      <LoadingOverlayView />
    </>,
  );
  const goBack = jest.fn(() => true);
  // Returning true marks the key as handled. The screen's handler is registered before any layer
  // opens.
  BackHandler.addEventListener('hardwareBackPress', goBack);
  show({ title: '제목', callbackWithPopupClose });
  act(() => LoadingOverlay.show());
  const pressBack = () => act(() => void DeviceEventEmitter.emit('hardwareBackPress'));
  // The loading overlay lies above the dialog, so it takes the first press, and the dialog stays.
  pressBack();
  expect(screen.queryByRole('progressbar')).toBeNull();
  expect(screen.getByText('제목')).toBeVisible();
  pressBack();
  expect(screen.queryByText('제목')).toBeNull();
  // The back key counts as closing the dialog, so the callback runs, although no button action
  // does.
  expect(callbackWithPopupClose).toHaveBeenCalledTimes(1);
  expect(goBack).not.toHaveBeenCalled();
  pressBack();
  expect(goBack).toHaveBeenCalledTimes(1);
});

test('the back key closes a dialog above an open sheet first, and then the sheet', () => {
  const [closeSheet, goBack] = [jest.fn(), jest.fn(() => true)];
  render(
    <>
      <ModalLayer isShow onBackdropPress={closeSheet}>
        {null}
      </ModalLayer>
      <PopupView />
    </>,
  );
  // A handler of the screen, added after the sheet has opened. A hosted page adds one after each navigation inside the
  // page.
  addBackKeyHandler(goBack);
  show({ title: '나가시겠습니까?' });
  const pressBack = () => act(() => void DeviceEventEmitter.emit('hardwareBackPress'));
  pressBack();
  expect(screen.queryByText('나가시겠습니까?')).toBeNull();
  expect(closeSheet).not.toHaveBeenCalled();
  // With the dialog gone, the sheet is the top modal. It gets the key before the screen's handler,
  // although that one was added later.
  pressBack();
  expect(closeSheet).toHaveBeenCalledTimes(1);
  expect(goBack).not.toHaveBeenCalled();
});
