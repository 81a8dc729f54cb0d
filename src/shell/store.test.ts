/*
 * Checks what the store keeps between two launches of the app, and how it copes with damaged
 * records. `launch` writes a record into the storage, loads a new copy of the store, and waits
 * until the restoring is done. The tests then look at the restored state, or use `readRecord` to
 * see what the next launch would find.
 */
import type * as StorageModule from '@/core/state/storage';

import type * as StoreModule from './store';

/** Starts the app with this stored state from an earlier launch. */
async function launch(record?: object) {
  // The store is created when its module loads, so each launch needs fresh modules. The storage is
  // loaded after the reset too, so that the test and the new store share one instance.
  jest.resetModules();
  const { storage } = jest.requireActual<typeof StorageModule>('@/core/state/storage');
  await storage.clear();
  if (record) await storage.setItem('persist:root', JSON.stringify(record));
  const { store, persistor } = jest.requireActual<typeof StoreModule>('./store');
  // The restoring may already be finished when the listener is added, and then no further change
  // would come. So the state is also checked once directly.
  await new Promise<void>((resolve) => {
    const check = () => persistor.getState().bootstrapped && resolve();
    persistor.subscribe(check);
    check();
  });
  const readRecord = async () => {
    // redux-persist writes with a delay. Without the flush, the record could still lack the latest
    // changes.
    await persistor.flush();
    return JSON.parse((await storage.getItem('persist:root'))!) as Record<string, string>;
  };
  return { store, readRecord };
}

const persisted = JSON.stringify({ version: -1, rehydrated: true });

test('the first launch stores the initial states of the three persisted slices', async () => {
  const { store, readRecord } = await launch();
  const record = await readRecord();
  expect(Object.keys(record).sort()).toEqual(['_persist', 'auth', 'events', 'orvik']);
  expect(record._persist).toBe(persisted);
  expect(JSON.parse(record.auth!)).toEqual(store.getState().auth);
  expect(store.getState().auth.accessToken).toBeNull();
});

test('the root state has its slices in a fixed order', async () => {
  const { store } = await launch();
  expect(Object.keys(store.getState()).join(' ')).toBe(
    'ads auth authenticatePhone car community communityDetail selectionList signup user location ' +
      'recentlyViewBrand modal noticeList conditionSearch brandSearch myPage estimateCalculator permission ' +
      'recommend keywordSearch forum newCommunity orvik events breadCrumbs _persist',
  );
});

// The stored `auth` has just three fields, and the state must have no others. `orvik` is missing
// in the record, so it keeps its initial state.
test('a stored slice replaces the initial one as a whole, without merging them', async () => {
  const auth = { accessToken: 'abc', nickname: '길동', guestAccessToken: 'guest' };
  const { store } = await launch({ auth: JSON.stringify(auth), _persist: persisted });
  expect(store.getState().auth).toEqual(auth);
  expect(store.getState().orvik.variable.inAppMessage).toEqual({ test: 'A' });
});

/**
 * Each slice holds one value by which the test below recognises that it was restored.
 */
const whole = {
  auth: '{"accessToken":"abc"}',
  orvik: '{"variable":{"forum":{"enabled":false}}}',
  events: '{"bufferEvents":[],"sessionId":"stored"}',
};

/**
 * Covers text that is no JSON, valid JSON of the wrong shape, and values that are not text at all.
 * With three slices, these eight values make 24 cases, and two more have a single damaged field.
 */
const BROKEN = ['', '{', 'null', '{}', '[]', '7', null, {}];

test.each([
  ...BROKEN.flatMap((text) => ['auth', 'orvik', 'events'].map((name) => [name, text] as const)),
  ['orvik', '{"variable":null}'],
  ['events', '{"bufferEvents":null,"sessionId":"stored"}'],
] as const)('if the stored slice %s is %j, the other slices are restored', async (name, broken) => {
  const { store } = await launch({ ...whole, [name]: broken, _persist: persisted });
  const { auth, orvik, events } = store.getState();
  const isRestored = {
    auth: auth.accessToken === 'abc',
    orvik: orvik.variable.forum?.enabled === false,
    events: events.sessionId === 'stored',
  };
  // The last entry overrides one of the first three. For 'orvik', only `auth` and `events` are
  // expected to be restored.
  expect(isRestored).toEqual({ auth: true, orvik: true, events: true, [name]: false });
  expect(events.bufferEvents).toEqual([]);
});

test('action types are the slice name and the action name, and a guest session survives a logout and a restart', async () => {
  const { store, readRecord } = await launch();
  store.dispatch({ type: 'Auth/successGuestLoginAction', payload: { guestAccessToken: 'guest' } });
  store.dispatch({ type: 'Auth/handleCleanUpAction' });
  expect(store.getState().auth.guestAccessToken).toBe('guest');
  expect(JSON.parse((await readRecord()).auth!).guestAccessToken).toBe('guest');
});
