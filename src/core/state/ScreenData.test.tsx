/*
 * Renders a screen that sends one request through a query and one through a saga, then counts both
 * after the app regains focus, the line drops and returns, or another screen covers it. Both
 * requests call `answer`, the clock reads `now`, and `dispatched` collects the actions. The
 * counting tests let the first load settle and empty the counts before the step they measure.
 */
import { focusManager, onlineManager, useQuery } from '@tanstack/react-query';
import { act } from '@testing-library/react-native';
import { AxiosError, type AxiosResponse } from 'axios';
import { useEffect } from 'react';
import { runSaga } from 'redux-saga';

import { queryClient } from '@/core/api/query';
import { navigate, navigateGoBack } from '@/core/navigation/navigation';
import { renderStack } from '@test/renderStack';
import { settled } from '@test/settled';

import { loadShown } from './load';
import { ScreenData } from './ScreenData';
import { getStore } from './store';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

let answer: () => Promise<string>;
const read = jest.fn(() => answer());
const load = jest.fn(() => answer());

/**
 * The dispatch spy compares by identity, so this same object has to be dispatched for the worker
 * to run.
 */
const loadAction = { type: 'shown/load', payload: undefined };
const worker = loadShown(
  load,
  (payload) => ({ type: 'shown/success', payload }),
  (payload) => ({ type: 'shown/failure', payload }),
);
const dispatched: unknown[] = [];

/** Reads from the query cache and into a slice. */
function Reader() {
  // A retry of a failed request would add to the count.
  useQuery({ queryKey: ['read'], queryFn: read, retry: false });
  useEffect(() => {
    getStore().dispatch(loadAction);
  }, []);
  return null;
}

const Screen = () => (
  <ScreenData>
    <Reader />
  </ScreenData>
);

const refusedWith = (status: number) =>
  new AxiosError('', '', undefined, undefined, { status } as AxiosResponse);
const comeBack = () => act(() => focusManager.onFocus());

/** Requests of the query and of the slice since the last call. */
function takeCounts(): number[] {
  const counts = [read, load].map((request) => request.mock.calls.length);
  // `mockClear` drops the calls but keeps the implementation, so later requests still go to
  // `answer`.
  [read, load].forEach((request) => request.mockClear());
  return counts;
}

/**
 * It is not put back between tests, so time only moves forward.
 */
let now = Date.now();
beforeEach(() => {
  jest.spyOn(Date, 'now').mockImplementation(() => now);
  // The store's part: it runs the worker for its action.
  const { dispatch } = getStore();
  // `dispatch` was taken before the spy, so the call below reaches the real store and not the spy
  // itself.
  jest.spyOn(getStore(), 'dispatch').mockImplementation((action) => {
    dispatched.push(action);
    // What the worker puts goes only into `dispatched`, not into the store.
    if (action === loadAction) runSaga({ dispatch: (put) => dispatched.push(put) }, worker, loadAction);
    return dispatch(action);
  });
});
afterEach(() => {
  jest.restoreAllMocks();
  // The next test starts with an empty cache, so that its first render sends a request again.
  queryClient.clear();
});

const data = () => Promise.resolve('data');

// The last two columns are the time away and the requests expected of the query and of the slice
// alike.
test.each([
  ['what is fresh stays', data, MINUTE, 0],
  ['what is an hour old is loaded anew', data, HOUR, 1],
  ['what has failed is asked for again', () => Promise.reject(refusedWith(500)), 0, 1],
  ['a 401 would open the login once more', () => Promise.reject(refusedWith(401)), 0, 0],
])('%s', async (_, first, absence, requests) => {
  answer = first;
  await renderStack('MyPoint', Screen);
  await settled();
  expect(takeCounts()).toEqual([1, 1]);

  now += absence;
  // Two returns in a row must still send one request each, not two.
  comeBack();
  comeBack();
  await settled();
  expect(takeCounts()).toEqual([requests, requests]);
});

test('a covered screen waits until it is in front', async () => {
  answer = data;
  await renderStack('MyPoint', Screen);
  await settled();
  act(() => navigate('Invite'));
  await settled();
  takeCounts();

  now += HOUR;
  comeBack();
  await settled();
  expect(takeCounts()).toEqual([0, 0]);
  // Coming back to the front counts as a return, without another focus event of the app.
  act(() => navigateGoBack());
  await settled();
  expect(takeCounts()).toEqual([1, 1]);
});

const loseLine = () =>
  act(() => {
    // The manager tells its listeners only of a change, so the line has to go before it can come
    // back.
    onlineManager.setOnline(false);
    onlineManager.setOnline(true);
  });

test('with the line comes what has failed on the screen in front, and what its queries call stale', async () => {
  answer = () => Promise.reject(new AxiosError('Network Error'));
  await renderStack('MyPoint', Screen);
  await settled();
  act(() => navigate('Invite'));
  await settled();
  takeCounts();
  loseLine();
  await settled();
  expect(takeCounts()).toEqual([0, 0]);

  act(() => navigateGoBack());
  await settled();
  takeCounts();
  answer = data;
  loseLine();
  loseLine();
  await settled();
  expect(takeCounts()).toEqual([1, 1]);
  // The slice has its data, so the line brings nothing new for it, while the query reads its
  // minute-old data again.
  now += MINUTE;
  loseLine();
  await settled();
  expect(takeCounts()).toEqual([1, 0]);

  act(() => navigate('Invite'));
  now += MINUTE;
  loseLine();
  await settled();
  expect(takeCounts()).toEqual([0, 0]);
  // By now the query's data is two minutes old and the slice's three, and only the query asks
  // again.
  now += MINUTE;
  act(() => navigateGoBack());
  comeBack();
  await settled();
  expect(takeCounts()).toEqual([1, 0]);
});

/** As that of a link to the store does. */
function LeavesAtOnce() {
  // Layout effects run before this one, so this screen can claim `screenInFront` before it leaves,
  // and the screen below must claim it back.
  useEffect(() => navigateGoBack(), []);
  return <ScreenData>{null}</ScreenData>;
}

test('what has failed is asked for again, though a screen above has come and gone at once', async () => {
  answer = () => Promise.reject(refusedWith(500));
  await renderStack('MyPoint', Screen, undefined, { others: { Invite: LeavesAtOnce } });
  await settled();
  await act(async () => navigate('Invite'));
  await settled();
  takeCounts();

  comeBack();
  await settled();
  expect(takeCounts()).toEqual([1, 1]);
});

test('a quiet reload that fails leaves what is shown, and the next return asks again', async () => {
  answer = data;
  await renderStack('MyPoint', Screen);
  await settled();
  // Emptied in place, because the spy and the worker push to this same array.
  dispatched.length = 0;

  now += HOUR;
  answer = () => Promise.reject(refusedWith(500));
  comeBack();
  await settled();
  // An empty list means that neither a load action nor a failure was dispatched, so the slice had
  // no reason to change.
  expect([queryClient.getQueryData(['read']), dispatched]).toEqual(['data', []]);
  answer = () => Promise.resolve('new');
  // The clock has not moved since the failed reload: the data is still an hour old, so it is due
  // again.
  comeBack();
  await settled();
  expect(queryClient.getQueryData(['read'])).toBe('new');
  expect(dispatched).toEqual([{ type: 'shown/success', payload: 'new' }]);
});
