import { useSyncExternalStore } from 'react';

import { getCurrentEnv, toggleEnv } from '@/core/config/environment';
import { callSdkForResult } from '@/platform/callSdkForResult';

import { persistor } from './store';

const restoreSession = () =>
  new Promise<void>((resolve) => {
    const look = () => persistor.getState().bootstrapped && resolve();
    persistor.subscribe(look);
    look();
  });

const restoreServers = () => callSdkForResult(async () => toggleEnv(await getCurrentEnv()));

const state = { isRestored: false };
// They begin together: a storage without an answer holds the app up for the time of one, not of both.
const restored = Promise.all([restoreSession(), restoreServers()]).then(() => {
  state.isRestored = true;
});

/**
 * Whether the session and the servers in use are known. The first screen waits for them: its requests and its look
 * depend on both. In a browser they are there before the first render, so that it renders no splash in between.
 */
export const useIsRestored = () => useSyncExternalStore(watch, () => state.isRestored);

function watch(onChange: () => void) {
  void restored.then(onChange);
  return () => undefined;
}
