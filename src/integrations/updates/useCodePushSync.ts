import { useEffect } from 'react';
import { AppState } from 'react-native';

import { getCurrentEnv, getEnv, toggleEnv, type ServerEnvironment } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';

import { checkForceAppUpdate } from './appVersionCheck';
import { checkOverTheAirUpdate, recordAppVersions } from './sync';

/** Switches to the stored server environment, production or development, and then keeps the app up to date. */
export function useCodePushSync(): void {
  useEffect(() => {
    // If the storage can't be read, continue with the default environment. The app still needs its updates.
    const environment = getCurrentEnv().then(toggleEnv).catch(getEnv);
    // Browsers always load the latest version of the app.
    return isWeb ? undefined : checkForUpdatesRegularly(environment);
  }, []);
}

/** Checks for updates now, and whenever the app returns to the foreground. Returns a function that ends the checks. */
function checkForUpdatesRegularly(environmentPromise: Promise<ServerEnvironment>): () => void {
  async function checkForUpdates(): Promise<void> {
    const environment = await environmentPromise;
    void checkForceAppUpdate(true); // Only asks about updates that the user can't decline.
    // Ignore failures: the next check follows when the app returns to the foreground.
    await checkOverTheAirUpdate(environment).catch(() => undefined);
  }

  void environmentPromise.then(recordAppVersions);
  void checkForUpdates();
  const subscription = AppState.addEventListener('change', (state) => {
    if (state === 'active') void checkForUpdates();
  });
  return () => subscription.remove();
}
