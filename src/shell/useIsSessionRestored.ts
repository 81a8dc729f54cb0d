import { useSyncExternalStore } from 'react';

import { getCurrentEnv, toggleEnv } from '@/core/config/environment';
import { callSdkForResult } from '@/platform/callSdkForResult';

import { persistor } from './store';

/** Resolves when redux-persist has restored the stored slices, which contain the session. */
const waitForStoredSession = () =>
  new Promise<void>((resolve) => {
    const resolveIfRestored = () => {
      if (persistor.getState().bootstrapped) resolve();
    };
    persistor.subscribe(resolveIfRestored);
    resolveIfRestored();
  });

/**
 * Developers can switch the app to the servers for development. This reads from the device which servers are in use.
 */
const restoreServers = () => callSdkForResult(async () => toggleEnv(await getCurrentEnv()));

const state = { isRestored: false };
// Both run at the same time. If the storage doesn't answer, the app then waits for one timeout instead of two.
const restored = Promise.all([waitForStoredSession(), restoreServers()]).then(() => {
  state.isRestored = true;
});

/**
 * Returns true once the app has read from the device which session and which servers it uses. The first screen needs
 * both for its requests. In a browser this is normally true at the first render already, so the splash is not shown
 * again.
 */
export const useIsSessionRestored = () => useSyncExternalStore(subscribe, () => state.isRestored);

function subscribe(onChange: () => void) {
  void restored.then(onChange);
  return () => undefined;
}
