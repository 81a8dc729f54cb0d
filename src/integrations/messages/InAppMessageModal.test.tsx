/*
 * Checks the way of a message from the raw server answer to the open sheet, and what each way of
 * closing it reports. Messages reach the view through a handle that the mounted view registers, so
 * a test has to render the view before it calls `show`. The mock `closeFn` and the spy `events`
 * are shared and start fresh for each test. The popup queue is shared as well, but it lives in its
 * own module and only empties as timers run.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { BackHandler, Linking } from 'react-native';

import * as eventLog from '@/core/analytics/eventLog';

import { chooseInAppMessage } from './chooseInAppMessage';
import {
  fetchInAppMessageInfo,
  parseInAppMessages,
  type InAppMessage,
  type InAppMessageButton,
} from './inAppMessageApi';
import { InAppMessageModal, InAppMessageModalView } from './InAppMessageModal';

const message = (button: InAppMessageButton[], more?: Partial<InAppMessage>): InAppMessage => ({
  id: 7,
  key: 'Recommend',
  title: '주유권을 드려요',
  environment: 'A',
  extra: null,
  banner: 'https://example.com/a.png',
  button,
  ...more,
});
const A = { period: 1, text: 'A', link: 'kavrin://a' };
const B = { period: 2, text: 'B', link: 'kavrin://b' };
const BLANK = { period: 3, text: '', link: '' };

const closeFn = jest.fn();
let events: jest.SpyInstance;

const show = (data: InAppMessage) => act(() => InAppMessageModal.show({ data, closeFn }));

jest.useFakeTimers();

beforeEach(() => {
  closeFn.mockClear();
  events = jest.spyOn(eventLog, 'sendLogEvent').mockReturnValue();
  jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
});
afterEach(() => {
  // The next message waits until the previous one has faded out.
  act(() => jest.runOnlyPendingTimers());
  jest.restoreAllMocks();
});

test('a message that comes before the sheet is mounted is never shown', () => {
  // Without a mounted view there is no handle, so this call does nothing. The message is not kept
  // for a later mount.
  show(message([A]));
  render(<InAppMessageModalView />);
  expect(screen.queryByRole('button')).toBeNull();
});

// Buttons are sorted by `period`, so [B, A] gives A (1) on the left and B (2) on the right. In the
// last row, the blank button with period 0 sorts before B and takes one of the two places. Then it
// is dropped for its empty text, which leaves B alone as "one".
test.each([
  ['the first by its order', [B, A], 'A', 'left', 'kavrin://a'],
  ['the second by its order', [B, A], 'B', 'right', 'kavrin://b'],
  ['an only first', [A, BLANK], 'A', 'one', 'kavrin://a'],
  ['an only second', [{ ...BLANK, period: 0 }, B], 'B', 'one', 'kavrin://b'],
])(
  '%s: the button closes the message, sends its event and opens its link',
  (_, buttons, text, name, link) => {
    render(<InAppMessageModalView />);
    show(message(buttons));
    fireEvent.press(screen.getByRole('button', { name: text }));
    // The dimmed area is a button too, so finding none proves that the whole sheet is gone.
    expect(screen.queryByRole('button')).toBeNull();
    expect(closeFn).toHaveBeenCalledTimes(1);
    expect(events.mock.calls).toEqual([
      [
        { airbridge: 'inapp_click', braze: 'inapp_click' },
        { airbridge: { from: 'Recommend', id: 7, button: name }, braze: { buttonId: name } },
      ],
    ]);
    expect(Linking.openURL).toHaveBeenCalledWith(link);
  },
);

test('a tap outside the sheet dismisses the message', () => {
  render(<InAppMessageModalView />);
  show(message([]));
  fireEvent.press(screen.getByRole('button', { name: '닫기' }));
  expect(screen.queryByRole('button')).toBeNull();
  expect(closeFn).toHaveBeenCalledTimes(1);
  expect(events.mock.calls).toEqual([[{ airbridge: 'inapp_click' }, { airbridge: { button: '닫기' } }]]);
});

test('the back key only closes the sheet', () => {
  const listeners: Parameters<typeof BackHandler.addEventListener>[1][] = [];
  jest.spyOn(BackHandler, 'addEventListener').mockImplementation((_, listener) => {
    listeners.push(listener);
    return { remove: jest.fn() };
  });
  render(<InAppMessageModalView />);
  show(message([A]));
  // The newest listener belongs to the open sheet. Returning true tells React Native that the key
  // press has been handled.
  act(() => expect(listeners.at(-1)!({} as never)).toBe(true));
  expect(screen.queryByRole('button')).toBeNull();
  expect(closeFn).not.toHaveBeenCalled();
});

test('of several messages, the one with the variant of the user is chosen', () => {
  const variants = ['A', 'B'].map((environment) => message([], { environment }));
  expect(chooseInAppMessage(variants, 'B')).toBe(variants[1]);
  expect(chooseInAppMessage(variants, 'C')).toBeUndefined();
  expect(chooseInAppMessage(variants, undefined)).toBeUndefined();
  // The variant is only compared when there are several messages. A single one is chosen even for
  // a user of another variant.
  expect(chooseInAppMessage(variants.slice(0, 1), 'C')).toBe(variants[0]);
  expect(chooseInAppMessage([], 'A')).toBeUndefined();
});

test('missing fields of a message become empty, and invalid messages are left out', () => {
  const bare = { id: 7, key: 'Recommend', title: null, banner: null, button: [null, A] };
  // Null and the object without a key are dropped, so `bare` is the only message left.
  const [read, ...others] = parseInAppMessages([null, {}, bare])!;
  expect(others).toEqual([]);
  render(<InAppMessageModalView />);
  show(read!);
  expect(screen.getByRole('button', { name: 'A' })).toBeOnTheScreen();
  expect(parseInAppMessages({})).toBeNull();
});

test('without a key there is no request', async () => {
  expect(await fetchInAppMessageInfo('')).toBeUndefined();
});
