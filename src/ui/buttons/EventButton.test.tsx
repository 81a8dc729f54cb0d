/*
 * Tests how `EventButton` orders events and handler, throttles presses and reports errors, and
 * tests the throttle hook on its own. Most tests render the button through `show` and tap it with
 * `press`, on fake timers so that they can step through the throttle time exactly.
 */
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';

import type { EventDescriptor } from '@/core/analytics/eventLog';
import { setNavigationCrumbs } from '@/core/navigation/breadCrumbsSlice';
import { airbridge } from '@/platform/airbridge';
import { errorReporter } from '@/platform/errorReporter';
import { store } from '@/shell/store';
import { ToastView } from '@/ui/overlays/Toast';
import { Typography } from '@/ui/text/Typography';

import { EventButton, type EventButtonProps } from './EventButton';
import { usePreventSerialClicks } from './usePreventSerialClicks';

const valid: EventDescriptor = { action: 'airBridge', payload: { eventName: 'click', eventData: { id: 7 } } };
/**
 * Has no `payload`, so `sendEvents` rejects the whole list that contains it.
 */
const incomplete = { action: 'braze' } as EventDescriptor;
/**
 * Passes the check for `action` and `payload`, but matches no branch in `sendEvent`. So it alone
 * is skipped, and the other events in its list are still sent.
 */
const misspelt = { ...valid, action: 'airbridge' } as unknown as EventDescriptor;

/**
 * `ToastView` is rendered alongside because the error test looks for the toast's text on the
 * screen.
 */
const show = (props: EventButtonProps) =>
  render(
    <>
      <EventButton {...props}>
        <Typography.P14>신청</Typography.P14>
      </EventButton>
      <ToastView />
    </>,
  );
const press = () => fireEvent.press(screen.getByRole('button', { name: '신청' }));

beforeEach(() => jest.useFakeTimers());
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

test.each<[string, EventDescriptor[] | EventDescriptor, string[]]>([
  ['a valid list', [valid, valid], ['click', 'click', 'handler']],
  ['one incomplete element', [valid, incomplete], ['handler']],
  ['an unknown action', [misspelt, valid], ['click', 'handler']],
  ['a descriptor outside of a list', valid, ['handler']],
])('events go first, then the handler runs: %s', (_, events, expected) => {
  // Events and handler write to the same list, so the comparison covers their order as well as
  // their number.
  const calls: string[] = [];
  jest.spyOn(airbridge, 'sendEvent').mockImplementation((name) => void calls.push(String(name)));
  show({ events: events as EventDescriptor[], onPress: () => calls.push('handler') });
  press();
  expect(calls).toEqual(expected);
});

test('a button with a throttle ignores further presses, and sends no events for them, until the time is over', () => {
  const sendEvent = jest.spyOn(airbridge, 'sendEvent');
  const onPress = jest.fn();
  show({ events: [valid], preventSerialClicksThrottle: 2000, onPress });
  // The pauses add up: the presses come at 0, 500 and 900 ms, and only the first one counts.
  [0, 500, 400].forEach((pause) => {
    act(() => jest.advanceTimersByTime(pause));
    press();
  });
  expect([sendEvent.mock.calls.length, onPress.mock.calls.length]).toEqual([1, 1]);
  // 900 + 1100 = 2000 ms since the first press, so the throttle has just ended. The ignored
  // presses haven't extended it.
  act(() => jest.advanceTimersByTime(1100));
  press();
  expect([sendEvent.mock.calls.length, onPress.mock.calls.length]).toEqual([2, 2]);
});

test('without a throttle, every press counts', () => {
  const onPress = jest.fn();
  show({ onPress });
  press();
  press();
  expect(onPress).toHaveBeenCalledTimes(2);
});

test('an error in onPress shows a toast, and is reported without secrets', () => {
  const captureException = jest.spyOn(errorReporter, 'captureException').mockImplementation();
  const failure = new Error('broken');
  show({
    // The function has a name because the report contains the handler's source text, in which the
    // test looks for `order`.
    onPress: function order() {
      throw failure;
    },
  });
  press();
  expect(
    screen.getByText(/^현재 시스템 오류가 발생해 문제를 해결 중입니다\. 앱을 재설치하거나/),
  ).toBeOnTheScreen();
  // No screen is recorded yet, so the error is reported without a level or extras.
  expect(captureException).toHaveBeenLastCalledWith(failure);

  // With a screen recorded, the next report describes it. The `token` in the URL has to arrive
  // masked, while other parameters stay as they are.
  act(() => {
    store.dispatch(
      setNavigationCrumbs({ key: 'a', name: 'WebScreen', params: { url: '/?token=abc', id: 3 } }),
    );
  });
  press();
  expect(captureException).toHaveBeenLastCalledWith(failure, {
    level: 'fatal',
    extras: {
      '1. Screen Name': 'WebScreen',
      '2. Navigation Params': { url: '/?token=***', id: 3 },
      '3. Navigation Type': 'navigation',
      '4. Function': expect.stringContaining('order'),
    },
  });
});

// The failed action must leave the throttle open, so the next one runs at once and starts it. At
// 1999 ms a further action is still ignored, and at 2000 ms, the hook's default, it runs.
test('the throttle does not begin after an action that has thrown an error', () => {
  const { result } = renderHook(() => usePreventSerialClicks());
  const run = (action: () => void) => act(() => result.current.preventSerialClicksWrapper(action));
  expect(() =>
    run(() => {
      throw new Error('broken');
    }),
  ).toThrow('broken');
  const action = jest.fn();
  run(action);
  act(() => jest.advanceTimersByTime(1999));
  run(action);
  expect(action).toHaveBeenCalledTimes(1);
  act(() => jest.advanceTimersByTime(1));
  run(action);
  expect(action).toHaveBeenCalledTimes(2);
});
