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

/** Reads from the device which servers the app uses. Developers can switch to those for development. */
const restoreServers = () => callSdkForResult(async () => toggleEnv(await getCurrentEnv()));

const state = { isRestored: false };
// Both run at the same time, so that the app waits only for one timeout if the storage doesn't answer.
const restored = Promise.all([waitForStoredSession(), restoreServers()]).then(() => {
  state.isRestored = true;
});

/**
 * Returns true once the app has read from the device which session and which servers it uses. The first screen needs
 * both for its requests.
 */
export const useIsSessionRestored = () => useSyncExternalStore(subscribe, () => state.isRestored);

function subscribe(onChange: () => void) {
  void restored.then(onChange);
  return () => undefined;
}
