/*
 * Plays two browser tabs against one stored record: the store and `tab` are this tab, and direct
 * writes to `storage` are the other one. Each test opens a tab, mostly changes the record behind
 * its back, and then lets the tab write. That write has to decide between adopting the stored
 * session and replacing the record.
 */
import { storage } from '@/core/state/storage';
import { store } from '@/shell/store';

import { authSlice, followStoredSessionAction } from './authSlice';
import { createSharedSessionStorage } from './sharedSession';

jest.mock('@/platform/otherTabs');
// The store must not write the session's record, because the tests write it.
jest.mock('redux-persist', () => ({ ...jest.requireActual('redux-persist'), persistStore: jest.fn() }));

const RECORD = 'persist:root';
const sessionWith = (accessToken: string | null) => ({ ...authSlice.getInitialState(), accessToken });
/**
 * Each slice is a JSON string inside the JSON record. Different `events` make a record differ
 * while its session stays the same; `setItem` would return early for a record equal to the last
 * one seen.
 */
const recordWith = (accessToken: string | null, events = '{}') =>
  JSON.stringify({ auth: JSON.stringify(sessionWith(accessToken)), events });

async function openTab(accessToken: string | null) {
  await storage.setItem(RECORD, recordWith(accessToken));
  store.dispatch(followStoredSessionAction(sessionWith(accessToken)));
  const tab = createSharedSessionStorage();
  // This read sets the tab's last seen record. Without it, the tab counts as still starting and
  // adopts nothing.
  await tab.getItem(RECORD);
  return tab;
}

test.each([
  ['a logout', 'first', null],
  ['a login', null, 'first'],
  ['a change of member', 'first', 'second'],
])('a tab notices %s in another tab at its next write at the latest', async (_, own, stored) => {
  const tab = await openTab(own);
  await storage.setItem(RECORD, recordWith(stored));
  await tab.setItem(RECORD, recordWith(own, '{"tapped":1}'));
  expect(await storage.getItem(RECORD)).toBe(recordWith(stored));
  expect(store.getState().auth.accessToken).toBe(stored);
});

test('a session that has expired in another tab expires here as well, but a logout signs out', async () => {
  const tab = await openTab('first');
  const endElsewhere = async (isAwaited: boolean) => {
    const ended = { ...sessionWith(null), isAwaited };
    await storage.setItem(RECORD, JSON.stringify({ auth: JSON.stringify(ended), events: '{}' }));
    await tab.setItem(RECORD, recordWith('first', '{"tapped":1}'));
  };
  await endElsewhere(true);
  expect(store.getState().auth).toMatchObject({ accessToken: 'first', isExpired: true });
  // The store still holds `first` here, and only `isAwaited` differs from the record adopted
  // before. That is enough to count as a new session.
  await endElsewhere(false);
  expect(store.getState().auth).toMatchObject({ accessToken: null, isExpired: false });
});

test('a login and a logout are stored, even if another tab has written the record', async () => {
  const tab = await openTab(null);
  await storage.setItem(RECORD, recordWith(null, '{"tapped":1}'));
  // The stored session is compared with the one last seen, not with the store. The foreign write
  // changed only `events`, so neither write is held back.
  for (const accessToken of ['first', null]) {
    await tab.setItem(RECORD, recordWith(accessToken));
    expect(await storage.getItem(RECORD)).toBe(recordWith(accessToken));
  }
});

test.each([null, '', '{', '{"auth":"null"}'])(
  'a tab keeps its session when the stored record has become %j',
  async (record) => {
    const tab = await openTab('first');
    await (record === null ? storage.removeItem(RECORD) : storage.setItem(RECORD, record));
    // None of these records yields a session, so the tab first puts back its last seen record and
    // then writes the new one over it.
    await tab.setItem(RECORD, recordWith('first', '{"tapped":1}'));
    expect(store.getState().auth.accessToken).toBe('first');
    expect(await storage.getItem(RECORD)).toBe(recordWith('first', '{"tapped":1}'));
  },
);
