import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { flushPendingInputs } from './pendingInputs';
import { TextAreaInput } from './TextAreaInput';
import { TitleInput } from './TitleInput';

const handleChange = jest.fn();
const title = (value: string) => <TitleInput title="제목" target="title" {...{ value, handleChange }} />;
const area = (value: string) => <TextAreaInput title="제목" target="title" {...{ value, handleChange }} />;
const type = (text: string) => fireEvent.changeText(screen.getByLabelText('제목'), text);
const wait = (time: number) => act(() => jest.advanceTimersByTime(time));
const shown = () => screen.getByLabelText('제목').props.value;

beforeEach(() => {
  jest.useFakeTimers();
  handleChange.mockClear();
});

test('an input writes once, 200 ms after the last key', () => {
  render(title(''));
  type('ㄱ');
  wait(199);
  type('가');
  wait(199);
  expect(handleChange).not.toHaveBeenCalled();
  wait(1);
  expect(handleChange.mock.calls).toEqual([[{ target: 'title', value: '가' }]]);
});

test('a flush writes what is waiting, and the timer does not write it again', () => {
  render(title(''));
  type('가');
  flushPendingInputs();
  expect(handleChange).toHaveBeenCalledTimes(1);
  wait(200);
  expect(handleChange).toHaveBeenCalledTimes(1);
});

test('an input that has gone writes nothing', () => {
  render(title(''));
  type('가');
  screen.unmount();
  flushPendingInputs();
  wait(200);
  expect(handleChange).not.toHaveBeenCalled();
});

test('its own write, coming back, does not undo the syllable that is being composed', () => {
  render(title(''));
  type('가');
  wait(200);
  type('간');
  screen.rerender(title('가'));
  expect(shown()).toBe('간');
});

test.each([
  ['a title takes a new value', title, '나중', '나중'],
  ['but not an empty one', title, '', '처음'],
  ['a text area takes none', area, '나중', '처음'],
])('%s', (_, input, later, text) => {
  render(input('처음'));
  screen.rerender(input(later));
  wait(200);
  expect(shown()).toBe(text);
  expect(handleChange).not.toHaveBeenCalled();
});
