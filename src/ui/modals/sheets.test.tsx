/*
 * Tests the action menu, the bottom sheet, the version picker and the parts that they are built
 * from, through what a user can see and press. The tests pass mock functions as handlers and count
 * the calls, so they also show which component closes itself and which only reports a press. Fake
 * timers stand in for real time, so animations and the pause between two taps take effect only
 * when a test moves the clock.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { createRef } from 'react';
import { AccessibilityInfo, DeviceEventEmitter, Text, View } from 'react-native';

import { ActionSheet } from './ActionSheet';
import { BottomSheet, type BottomSheetHandle } from './BottomSheet';
import { DeleteConfirm, TwoButtonBar } from './ModalBlocks';
import { SelectListItem, SelectSheetHeader } from './selectSheetParts';
import { VersionPickerSheet } from './VersionPickerSheet';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const getButton = (name: string) => screen.getByRole('button', { name });

test('an item of the menu only runs its action, and the cancel button closes the menu', () => {
  const handleClose = jest.fn();
  const edit = jest.fn();
  render(<ActionSheet isShow handleClose={handleClose} itemList={[{ label: '수정하기', onPress: edit }]} />);
  expect(screen.getByText('수정하기')).toHaveStyle({ color: '#0E99FC' });
  fireEvent.press(getButton('수정하기'));
  expect([edit.mock.calls.length, handleClose.mock.calls.length]).toEqual([1, 0]);
  fireEvent.press(getButton('취소'));
  expect(handleClose).toHaveBeenCalledTimes(1);
});

describe('a bottom sheet', () => {
  // Renders a sheet and opens it through its ref, because its visibility is not a prop here. The
  // check before `open` proves that the content isn't rendered until then. The ref is returned for
  // tests that close the sheet themselves.
  const open = (inputs: object) => {
    const ref = createRef<BottomSheetHandle>();
    render(<BottomSheet ref={ref} contents={() => <Text>내용</Text>} {...inputs} />);
    expect(screen.queryByText('내용')).toBeNull();
    act(() => ref.current?.open());
    expect(screen.getByText('내용')).toBeTruthy();
    return ref;
  };
  // `ModalLayer` keeps its content mounted until the closing animation has finished, so the timers
  // have to run before the text can be gone.
  const expectClosed = () => {
    act(() => jest.runAllTimers());
    expect(screen.queryByText('내용')).toBeNull();
  };

  test.each([
    ['the backdrop', () => fireEvent.press(screen.getByTestId('backdrop'))],
    ['the back key', () => act(() => void DeviceEventEmitter.emit('hardwareBackPress'))],
    ['the left button', () => fireEvent.press(getButton('취소'))],
    ['the right button', () => fireEvent.press(getButton('확인'))],
  ])('without actions is closed by %s', (_, close) => {
    // No action is passed for either button, so a press on one has nothing to run and just closes
    // the sheet. `onModalHide` must be called once for each way of closing.
    const onModalHide = jest.fn();
    open({ leftButtonText: '취소', rightButtonText: '확인', onModalHide });
    close();
    expectClosed();
    expect(onModalHide).toHaveBeenCalledTimes(1);
  });

  test('stays open after the action of a button, and ignores a second tap within two seconds', () => {
    const rightButtonPressed = jest.fn();
    const ref = open({ rightButtonText: '구매', rightButtonPressed });
    // Without `leftButtonText`, the sheet has a single button.
    expect(screen.getAllByRole('button')).toHaveLength(1);
    fireEvent.press(getButton('구매'));
    act(() => jest.advanceTimersByTime(1900));
    fireEvent.press(getButton('구매'));
    expect(rightButtonPressed).toHaveBeenCalledTimes(1);
    // The clock is now 1900 + 200 = 2100 ms after the first tap, but only 200 ms after the ignored
    // one. The next tap counts, so an ignored tap must not start the two seconds again.
    act(() => jest.advanceTimersByTime(200));
    fireEvent.press(getButton('구매'));
    expect(rightButtonPressed).toHaveBeenCalledTimes(2);
    // With an action, the button leaves the sheet open, so the owner closes it through the ref.
    act(() => ref.current?.close());
    expectClosed();
  });
});

test('the picker reports the pressed version and marks the selected one', () => {
  const handleVersionItemPress = jest.fn();
  render(
    <VersionPickerSheet
      headerTitle="버전"
      versionList={['1판', '2판', '3판']}
      isSelectedVersion="2판"
      isShow
      handleModalClose={jest.fn()}
      handleVersionItemPress={handleVersionItemPress}
    />,
  );
  expect(screen.getByRole('button', { selected: true })).toHaveTextContent('2판');
  // The check icon carries this label, so one match means that no other row has the icon.
  expect(screen.getAllByLabelText('선택됨')).toHaveLength(1);
  fireEvent.press(screen.getByText('3판'));
  expect(handleVersionItemPress).toHaveBeenCalledWith('3판');
});

test('a disabled row still reports a tap, but an inactive back button does not', () => {
  const handleListClick = jest.fn();
  const handleBackBtnClick = jest.fn();
  render(
    <View>
      <SelectSheetHeader
        isBackBtn
        title="차량"
        handleBackBtnClick={handleBackBtnClick}
        handleClose={jest.fn()}
      />
      <SelectListItem isSelected isDisabled handleListClick={handleListClick}>
        <Text>제네시스</Text>
      </SelectListItem>
    </View>,
  );
  // This row is both selected and disabled. Its background is grey because `SelectListItem` puts
  // the disabled style after the selected one, while screen readers still hear that it is
  // selected.
  expect(screen.getByRole('button', { selected: true })).toHaveStyle({ backgroundColor: '#efefef' });
  fireEvent.press(screen.getByText('제네시스'));
  // `isBackBtnActive` is not passed and defaults to false, which disables the button.
  fireEvent.press(getButton('뒤로'));
  expect([handleListClick.mock.calls.length, handleBackBtnClick.mock.calls.length]).toEqual([1, 0]);
});

test('the question before a deletion only reports which button was pressed', () => {
  const [keep, remove] = [jest.fn(), jest.fn()];
  render(<DeleteConfirm handleLeftPress={keep} handleRightPress={remove} />);
  fireEvent.press(getButton('삭제하기'));
  expect([keep.mock.calls.length, remove.mock.calls.length]).toEqual([0, 1]);
});

test('a button with an empty colour has no background', () => {
  render(
    <TwoButtonBar
      leftText="왼쪽"
      rightText="오른쪽"
      leftBtnColor=""
      handleLeftPress={jest.fn()}
      handleRightPress={jest.fn()}
    />,
  );
  // An empty string differs from a missing colour: the right button, which gets no colour prop,
  // has the default red.
  expect(getButton('왼쪽')).not.toHaveStyle({ backgroundColor: expect.anything() });
  expect(getButton('오른쪽')).toHaveStyle({ backgroundColor: '#ef3333' });
});

test('a new title gets the focus of the screen reader', async () => {
  // If the function is a mock already, `spyOn` returns that same mock with its earlier calls, so
  // they are cleared before counting.
  const focus = jest.spyOn(AccessibilityInfo, 'sendAccessibilityEvent').mockClear();
  const header = (title: string) => <SelectSheetHeader title={title} handleClose={jest.fn()} />;
  render(header('브랜드를 선택하세요'));
  // Rendering the same title again must not move the focus, or the screen reader would jump back
  // to the header on unrelated updates.
  screen.rerender(header('브랜드를 선택하세요'));
  expect(focus).toHaveBeenCalledTimes(0);
  screen.rerender(header('모델을 선택하세요'));
  // The header sends the event from a timeout, so the call comes after the render and has to be
  // awaited.
  await waitFor(() => expect(focus).toHaveBeenCalledTimes(1));
});
