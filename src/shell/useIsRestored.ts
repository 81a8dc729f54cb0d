import { useSyncExternalStore } from 'react';

import { getCurrentEnv, toggleEnv } from '@/core/config/environment';
import { callSdkForResult } from '@/platform/callSdkForResult';

import { persistor } from './store';

const restoreSession = () =>
  new Promise<void>((resolve) => {
    const resolveIfRestored = () => {
      if (persistor.getState().bootstrapped) resolve();
    };
    persistor.subscribe(resolveIfRestored);
    resolveIfRestored();
  });

/** Developers can switch the app to other servers. This reads from the device which ones are in use. */
const restoreServers = () => callSdkForResult(async () => toggleEnv(await getCurrentEnv()));

const state = { isRestored: false };
// Both run at the same time. So if the storage doesn't answer, the app waits for one timeout instead of two.
const restored = Promise.all([restoreSession(), restoreServers()]).then(() => {
  state.isRestored = true;
});

/**
 * True once the app has read from the device which session and which servers it uses. The first screen needs both for
 * its requests. In a browser this is normally true at the first render already, so no splash appears in between.
 */
export const useIsRestored = () => useSyncExternalStore(subscribe, () => state.isRestored);

function subscribe(onChange: () => void) {
  void restored.then(onChange);
  return () => undefined;
}
