/*
 * Tests `InputWithButton` and `LabeledInput` through what a user or a screen reader meets: labels,
 * messages, the clear button, and the text that reaches `onChangeText`. Tests in `describe.each`
 * run for both components, since they share the behaviour of `TextField`.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { AccessibilityInfo, Platform, type TextInputInstance } from 'react-native';

import { cleanVerificationCode, cleanPlate } from './cleanText';
import { InputWithButton, LabeledInput } from './TextInputs';

// Exact call counts, such as the one for `focus`, must cover only the current test.
beforeEach(() => jest.clearAllMocks());
// This also puts back the `Platform.OS` that the last test replaces.
afterEach(() => jest.restoreAllMocks());

/**
 * The pattern matches whole texts only, so labels are left out. The result follows the order on
 * the screen, and is empty if there is no message.
 */
const getLines = () =>
  [...screen.queryAllByText(/^(오류|금지|성공)$/)].map(({ props }) => props.children as string);

// `forbidden` takes the place of `error` unless it is empty. If it is `true`, there is no text to
// find, but the border is still red. A success alone leaves the border in its normal colour for an
// input without the focus.
test.each([
  [{ error: '오류' }, ['오류'], '#ef3333'],
  [{ error: '오류', forbidden: '금지' }, ['금지'], '#ef3333'],
  [{ error: '오류', forbidden: '' }, ['오류'], '#ef3333'],
  [{ error: '오류', forbidden: true }, [], '#ef3333'],
  [{ error: '오류', success: '성공' }, ['오류', '성공'], '#ef3333'],
  [{ success: '성공' }, ['성공'], '#e8e8e8'],
])('messages and border colour of an input with %j', (messages, lines, borderColor) => {
  render(<InputWithButton label="닉네임" {...messages} />);
  expect(getLines()).toEqual(lines);
  expect(screen.getByLabelText('닉네임')).toHaveStyle({ borderColor });
});

describe.each([
  ['InputWithButton', InputWithButton],
  ['LabeledInput', LabeledInput],
])('%s', (_, Input) => {
  // The input shows the `value` it is given, so a parent with state is needed to see it become
  // empty.
  function Form({ isShowClearBtn }: { isShowClearBtn?: boolean }) {
    const [value, onChangeText] = useState('카브린');
    return <Input label="이름" {...{ value, onChangeText, isShowClearBtn }} />;
  }
  const queryClear = () => screen.queryByRole('button', { name: '지우기' });

  test('has a button that empties the input, but only while the input has the focus', () => {
    render(<Form />);
    const box = screen.getByLabelText('이름');
    expect(queryClear()).toBeNull();
    fireEvent(box, 'focus');
    fireEvent.press(queryClear()!);
    expect(box).toHaveProp('value', '');
    // The input still has the focus here. The button is gone because it also needs a value that
    // isn't empty.
    expect(queryClear()).toBeNull();
  });

  test('has no clear button with isShowClearBtn={false}', () => {
    render(<Form isShowClearBtn={false} />);
    fireEvent(screen.getByLabelText('이름'), 'focus');
    expect(queryClear()).toBeNull();
  });

  // An effect in `TextField` calls `focus` after mounting. In the test environment that method is
  // a mock, so its calls can be counted.
  test('gets the focus when it is mounted with an inputRef', () => {
    const inputRef: { current: TextInputInstance | null } = { current: null };
    render(<Input label={null} guideLabel="*안내" placeholder="이메일" inputRef={inputRef} />);
    expect(inputRef.current?.focus).toHaveBeenCalledTimes(1);
    expect(screen.getByText('*안내')).toBeTruthy();
  });
});

// An undefined result means that `onChangeText` was not called: a password with a space inside is
// rejected. An empty text must still arrive, or the user could not delete the last character.
// Without a special type, even the space at the end is kept.
test.each([
  ['hong@example.com ', 'hong@example.com', { keyboardType: 'email-address' }],
  [' abcd123!', 'abcd123!', { secureTextEntry: true }],
  ['ab cd', undefined, { secureTextEntry: true }],
  ['', '', { secureTextEntry: true }],
  ['홍 길동 ', '홍 길동 ', {}],
] as const)('onChangeText gets the pasted text %j as %j', (pasted, arrived, field) => {
  const onChangeText = jest.fn();
  render(<LabeledInput label="칸" value="한" {...field} onChangeText={onChangeText} />);
  fireEvent.changeText(screen.getByLabelText('칸'), pasted);
  expect(onChangeText.mock.lastCall?.[0]).toBe(arrived);
});

// A pasted code may stand behind the old one. If cleaning finds the old 1111 again, `TextField`
// cleans only the rest, and 5678 wins because it is at least as long. In the second case nothing
// is accepted, so there is no call. In the third, the rest is just a space, so the old plate
// stays.
test.each([
  ['1111', '1111[카브린] 인증번호 [5678]를 입력해주세요.', '5678'],
  ['1111', '11112', undefined],
  ['서울12가3456', '서울12가3456 ', '서울12가3456', cleanPlate],
])(
  'in an input that contains %s, the new text %s becomes %s',
  (value, text, arrived, clean = cleanVerificationCode) => {
    const onChangeText = jest.fn();
    render(<LabeledInput label="칸" {...{ value, clean, onChangeText }} />);
    fireEvent.changeText(screen.getByLabelText('칸'), text);
    expect(onChangeText.mock.lastCall?.[0]).toBe(arrived);
  },
);

test('an inactive button does nothing', () => {
  const onPressButton = jest.fn();
  const form = (buttonActive: boolean) => (
    <InputWithButton buttonText="인증하기" {...{ buttonActive, onPressButton }} />
  );
  render(form(false));
  fireEvent.press(screen.getByRole('button', { name: '인증하기' }));
  expect(onPressButton).not.toHaveBeenCalled();
  screen.rerender(form(true));
  fireEvent.press(screen.getByRole('button', { name: '인증하기' }));
  // Both presses share this mock, so a count of one belongs to the active button alone.
  expect(onPressButton).toHaveBeenCalledTimes(1);
});

// `TextField` passes the message to `announceToVoiceOver`, which speaks up on iOS only. On Android
// the `aria-live` of the message line has that task.
test.each([
  ['ios', [['오류']]],
  ['android', []],
] as const)('on %s the app lets the screen reader read %j aloud', (system, announced) => {
  // The announcement is made in an effect on mounting, so the system and the spy must be set
  // before `render`.
  jest.replaceProperty(Platform, 'OS', system);
  const announce = jest.spyOn(AccessibilityInfo, 'announceForAccessibility');
  render(<LabeledInput error="오류" />);
  expect(announce.mock.calls).toEqual(announced);
});
