/*
 * Tests the path of an event from `sendLogEvent` to Airbridge, Braze and the buffered event log,
 * and then the sending of the buffer in batches. The tests share the real store and a fake
 * endpoint whose status codes and timing they control. They read the buffer from the store and the
 * batches from the recorded requests. The last tests cover how long a session lasts when the app
 * leaves the foreground.
 */
import { setNavigationCrumbs } from '@/core/navigation/breadCrumbsSlice';
import { storage } from '@/core/state/storage';
import { airbridge } from '@/platform/airbridge';
import { braze } from '@/platform/braze';
import { store } from '@/shell/store';
import { runService } from '@test/service';
import { settled } from '@test/settled';

import { flushOrvikEventBuffer, getNavigationState, sendLogEvent } from './eventLog';
import {
  changeSessionId,
  checkLeaveTime,
  checkReturnTime,
  flushBufferEvents,
  initializeEventStore,
  setBufferEvents,
} from './eventsSlice';

/** The status codes of the event log's next answers. After these it answers with 200. */
let statuses: number[] = [];
/**
 * A hook that runs while a request is still open. A test can use it to log or flush in the middle
 * of sending.
 */
let beforeAnswer = () => undefined as void;

const service = runService({
  overrides: [
    {
      role: 'device',
      method: 'POST',
      path: 'api/orvik/user-event/logs',
      // Both variables are read on each request, so a test can set them after the service has
      // started. Each answer uses up one status.
      handle: () => {
        beforeAnswer();
        return { status: statuses.shift() ?? 200 };
      },
    },
  ],
});

type Batch = { events: { name: string; sessionId: string; data: object; timestamp: string }[] };

const getEvents = () => store.getState().events;
const getBuffered = () => getEvents().bufferEvents.map(({ name }) => name);
/**
 * Treats every recorded request as a batch, so the tests that use it must cause no other requests.
 */
const getBatches = () =>
  service.current.requests.map(({ body }) => (body as Batch).events.map(({ name }) => name));
/**
 * Puts the records e1, e2 and so on directly into the store. This goes around `sendLogEvent`, so
 * filling the buffer doesn't send a batch itself.
 */
const bufferUp = (count: number) => {
  for (let number = 1; number <= count; number += 1) {
    store.dispatch(setBufferEvents({ timestamp: '', name: `e${number}`, data: {} }));
  }
};

/** Resolves when no records are being sent. */
async function untilSent(): Promise<void> {
  await settled();
  // Also checks that the flag is reset after a failed request, not just after a successful one.
  expect(getEvents().isSendingEvents).toBe(false);
}

beforeEach(async () => {
  statuses = [];
  beforeAnswer = () => undefined;
  // Empties the array in place, because the service holds it.
  service.current.requests.length = 0;
  // Also removes the `currentEnv` that the test of the development environment stores. Otherwise,
  // the tests after it would run in that environment too.
  await storage.clear();
  store.dispatch(flushBufferEvents());
  store.dispatch(initializeEventStore());
});
afterEach(() => jest.restoreAllMocks());

// Null for a service means that it must not be called. The cases show that `from` reaches
// Airbridge a second time as `attributes.screen`, that Braze gets `created` as a `Date` while the
// record keeps the text, and that a blank name counts as no name.
test.each([
  {
    names: { airbridge: 'view_inapp', braze: 'view_inapp' },
    options: { airbridge: { from: 'Recommend', id: 7 } },
    record: { name: 'view_inapp', data: { from: 'Recommend', id: 7 } },
    toAirbridge: { from: 'Recommend', id: 7, attributes: { screen: 'Recommend' } },
    toBraze: {},
  },
  {
    names: { braze: 'view_home' },
    options: { airbridge: null, braze: { from: 'bottomtab' } },
    record: { name: 'view_home', data: { from: 'bottomtab' } },
    toAirbridge: null,
    toBraze: { from: 'bottomtab' },
  },
  {
    names: { braze: 'joined_date' },
    options: { braze: { created: '2026-12-27T09:00:00.000Z' } },
    record: { name: 'joined_date', data: { created: '2026-12-27T09:00:00.000Z' } },
    toAirbridge: null,
    toBraze: { created: new Date('2026-12-27T09:00:00Z') },
  },
  {
    names: { airbridge: 'tap', braze: ' ' },
    options: undefined,
    record: { name: 'tap', data: {} },
    toAirbridge: { attributes: {} },
    toBraze: null,
  },
])('$record.name is sent to each service that it has a name for', async (sent) => {
  const sendEvent = jest.spyOn(airbridge, 'sendEvent');
  const logEvent = jest.spyOn(braze, 'logEvent');
  sendLogEvent(sent.names, sent.options);
  await untilSent();
  expect(getEvents().bufferEvents).toEqual([
    { ...sent.record, timestamp: expect.stringMatching(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/) },
  ]);
  expect(sendEvent.mock.calls).toEqual(sent.toAirbridge ? [[sent.record.name, sent.toAirbridge]] : []);
  expect(logEvent.mock.calls).toEqual(sent.toBraze ? [[sent.record.name, sent.toBraze]] : []);
});

test('a list is one Airbridge event for each element, and one record of the event log', async () => {
  const sendEvent = jest.spyOn(airbridge, 'sendEvent');
  // The record keeps the list as an object with the indexes as keys, so two elements become the
  // fields 0 and 1 of a single record.
  sendLogEvent({ airbridge: 'filter' }, { airbridge: [{ action: '차종' }, { action: '연료' }] });
  await untilSent();
  expect(sendEvent.mock.calls.map(([, data]) => data?.action)).toEqual(['차종', '연료']);
  expect(getEvents().bufferEvents).toMatchObject([
    { data: { 0: { action: '차종' }, 1: { action: '연료' } } },
  ]);
});

test('in the development environment only Airbridge gets events', async () => {
  const sendEvent = jest.spyOn(airbridge, 'sendEvent');
  const logEvent = jest.spyOn(braze, 'logEvent');
  await storage.setItem('currentEnv', 'dev');
  sendLogEvent({ airbridge: 'tap', braze: 'tap' });
  await untilSent();
  expect(sendEvent).toHaveBeenCalledTimes(1);
  expect(logEvent).not.toHaveBeenCalled();
  expect(getBuffered()).toEqual([]);
});

test('an event without `from` gets the previous screen', async () => {
  expect(getNavigationState([])).toEqual(['START', undefined]);
  // Search is the current screen and Recommend the previous one, which is reported as `home`.
  // `beforeEach` doesn't reset these crumbs, so later tests that compare the data of an event
  // would find a `from` in it.
  store.dispatch(setNavigationCrumbs({ key: 'a', name: 'Recommend' }));
  store.dispatch(setNavigationCrumbs({ key: 'b', name: 'Search' }));
  sendLogEvent({ airbridge: 'tap' }, { airbridge: { id: 1 } });
  await untilSent();
  expect(getEvents().bufferEvents[0]!.data).toEqual({ id: 1, from: 'home' });
});

describe('batches', () => {
  test('thirty waiting records are sent with the next event, which comes first', async () => {
    // With e30 the buffer holds exactly 30 records, and nothing is sent yet. The next event finds
    // 30 waiting and goes out with them, which makes 31.
    bufferUp(29);
    sendLogEvent({ braze: 'e30' });
    await untilSent();
    expect(getBatches()).toEqual([]);
    sendLogEvent({ braze: 'newest' });
    await untilSent();
    const [batch] = getBatches();
    expect(batch).toHaveLength(31);
    expect(batch!.slice(0, 2)).toEqual(['newest', 'e1']);
    expect(getBuffered()).toEqual([]);
    const [first] = (service.current.requests[0]!.body as Batch).events;
    expect(first!.sessionId).toBe(getEvents().sessionId);
  });

  // Only the status 200 counts as received. Even another success code such as 202 keeps all 31
  // records, and the new event is then the last one instead of the first.
  test.each([500, 202])(
    'after status %i, the new event waits in the buffer with the others',
    async (status) => {
      bufferUp(30);
      statuses = [status];
      sendLogEvent({ braze: 'newest' });
      await untilSent();
      expect(getBuffered()).toHaveLength(31);
      expect(getBuffered().at(-1)).toBe('newest');
    },
  );

  test('only sent records are removed from the buffer, and one batch is sent at a time', async () => {
    bufferUp(2);
    // While the batch with e1 and e2 is open, another event is logged and a second flush is tried.
    // That flush must send nothing, and the answer must remove only the two sent records.
    beforeAnswer = () => {
      sendLogEvent({ braze: 'meanwhile' });
      flushOrvikEventBuffer();
    };
    flushOrvikEventBuffer();
    await untilSent();
    expect(getBatches()).toEqual([['e1', 'e2']]);
    expect(getBuffered()).toEqual(['meanwhile']);
  });

  test('a batch that has failed is sent again with the next flush', async () => {
    bufferUp(2);
    statuses = [500];
    // The first round is answered with 500 and leaves both records waiting. The second gets the
    // default 200 and empties the buffer.
    for (const waiting of [['e1', 'e2'], []]) {
      flushOrvikEventBuffer();
      await untilSent();
      expect(getBuffered()).toEqual(waiting);
    }
    expect(getBatches()).toEqual([
      ['e1', 'e2'],
      ['e1', 'e2'],
    ]);
  });

  test('more than a hundred waiting records are deleted, and a new session begins', async () => {
    bufferUp(101);
    // The clock is fixed only during the flush, so the expected session ID also shows that the new
    // session begins within that call and not after an answer.
    const now = jest.spyOn(Date, 'now').mockReturnValue(1234);
    flushOrvikEventBuffer();
    now.mockRestore();
    await untilSent();
    expect(getBatches()).toEqual([]);
    expect(getEvents()).toMatchObject({ bufferEvents: [], sessionId: 'sid|1234' });
  });
});

// The app leaves at 2000. After 300,000 ms the session from 1000 continues, so the limit itself
// still belongs to the old session. One millisecond more starts a session named after the time of
// the return, 2000 + 300,001 = 302,001.
test.each([
  ['after five minutes', 300_000, 'sid|1000'],
  ['after a little more', 300_001, 'sid|302001'],
])('the session after a return %s', async (_, away, session) => {
  const now = jest.spyOn(Date, 'now').mockReturnValue(1000);
  store.dispatch(initializeEventStore());
  now.mockReturnValue(2000);
  store.dispatch(checkLeaveTime());
  bufferUp(1);
  // The test doesn't wait for the answer, so e1 is still in the buffer when the session changes,
  // and it must survive that.
  flushOrvikEventBuffer();
  now.mockReturnValue(2000 + away);
  store.dispatch(checkReturnTime());
  store.dispatch(changeSessionId());
  expect(getEvents().sessionId).toBe(session);
  expect(getBuffered()).toEqual(['e1']);
});

// Without a reported leave there is no time to measure from. If that counted as 0, the absence
// would seem longer than five minutes and a new session would begin.
test.each([0, 2])(
  'the session continues if the app has reported %i times that it leaves the foreground',
  (leaves) => {
    const { sessionId } = getEvents();
    for (let leave = 0; leave < leaves; leave += 1) store.dispatch(checkLeaveTime());
    store.dispatch(checkReturnTime());
    store.dispatch(changeSessionId());
    expect(getEvents().sessionId).toBe(sessionId);
  },
);
