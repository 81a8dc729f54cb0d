/*
 * Checks when typed text reaches `handleChange`, and when a new `value` reaches the input. Fake
 * timers make the delay exact to the millisecond, and a rerender with another `value` plays the
 * part of the store.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { flushPendingInputs } from './pendingInputs';
import { TextAreaInput } from './TextAreaInput';
import { TitleInput } from './TitleInput';

const handleChange = jest.fn();
const title = (value: string) => <TitleInput title="제목" target="title" {...{ value, handleChange }} />;
const area = (value: string) => <TextAreaInput title="제목" target="title" {...{ value, handleChange }} />;
const type = (text: string) => fireEvent.changeText(screen.getByLabelText('제목'), text);
/**
 * `act` lets React finish the updates that the timers cause before a test looks at the result.
 */
const wait = (time: number) => act(() => jest.advanceTimersByTime(time));
const shown = () => screen.getByLabelText('제목').props.value;

beforeEach(() => {
  jest.useFakeTimers();
  handleChange.mockClear();
});

// The second key comes at 199 ms and restarts the delay, so the text is due at 399 ms. At 398 ms
// nothing may be stored yet.
test('an input stores its text once, 200 ms after the last key', () => {
  render(title(''));
  type('ㄱ');
  wait(199);
  type('가');
  wait(199);
  expect(handleChange).not.toHaveBeenCalled();
  wait(1);
  expect(handleChange.mock.calls).toEqual([[{ target: 'title', value: '가' }]]);
});

test('a flush stores the text at once, and the timer does not store it again', () => {
  render(title(''));
  type('가');
  flushPendingInputs();
  expect(handleChange).toHaveBeenCalledTimes(1);
  wait(200);
  expect(handleChange).toHaveBeenCalledTimes(1);
});

// The effect's cleanup clears the timer and also leaves `pendingInputs`, so both ways to store the
// text are tried here.
test('an unmounted input stores nothing', () => {
  render(title(''));
  type('가');
  screen.unmount();
  flushPendingInputs();
  wait(200);
  expect(handleChange).not.toHaveBeenCalled();
});

test('the stored text, returned as `value`, does not replace the syllable that the user is typing', () => {
  render(title(''));
  type('가');
  wait(200);
  type('간');
  screen.rerender(title('가'));
  expect(shown()).toBe('간');
});

test.each([
  ['a title input shows a new value', title, '나중', '나중'],
  ['a title input ignores an empty value', title, '', '처음'],
  ['a text area ignores a new value', area, '나중', '처음'],
])('%s', (_, input, later, text) => {
  render(input('처음'));
  screen.rerender(input(later));
  // An accepted value also starts the delay. When it ends, `storeText` finds the text equal to the
  // stored one and doesn't report it back.
  wait(200);
  expect(shown()).toBe(text);
  expect(handleChange).not.toHaveBeenCalled();
});
