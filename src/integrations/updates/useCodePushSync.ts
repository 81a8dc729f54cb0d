import { useEffect } from 'react';
import { AppState } from 'react-native';

import { getCurrentEnv, getEnv, toggleEnv, type ServerEnvironment } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';

import { checkForceAppUpdate } from './appVersionCheck';
import { checkOverTheAirUpdate, recordAppVersions } from './sync';

/**
 * Call this once, at the start of the app. Chooses the servers that the app uses, for production or for development.
 * Then checks regularly for updates of the app.
 */
export function useCodePushSync(): void {
  useEffect(() => {
    const environment = restoreEnvironment();
    if (isWeb) return undefined; // Browsers always load the latest version of the app.
    return checkForUpdatesRegularly(environment);
  }, []);
}

/** Switches to the server environment that is stored on the device. If that fails, the default environment stays. */
function restoreEnvironment(): Promise<ServerEnvironment> {
  return getCurrentEnv()
    .then((storedEnvironment) => toggleEnv(storedEnvironment))
    .catch(getEnv);
}

/** Checks for updates now, and whenever the app returns to the foreground. Returns a function that ends the checks. */
function checkForUpdatesRegularly(environmentPromise: Promise<ServerEnvironment>): () => void {
  async function checkForUpdates(): Promise<void> {
    const environment = await environmentPromise;
    void checkForceAppUpdate(true); // True: only if the app is too old to be used any longer.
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
