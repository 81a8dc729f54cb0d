import { useEffect } from 'react';
import { AppState } from 'react-native';

import { getCurrentEnv, getEnv, toggleEnv, type ServerEnvironment } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';

import { checkForceAppUpdate } from './appVersionCheck';
import { checkOverTheAirUpdate, recordAppVersions } from './sync';

/** Brings the stored server environment into memory and keeps the app current, at start and on every return. */
export function useCodePushSync(): void {
  useEffect(() => {
    // A storage that cannot be read must not keep the updates away.
    const environment = getCurrentEnv().then(toggleEnv).catch(getEnv);
    // A browser loads the newest version by itself, and there is no store that could have another.
    return isWeb ? undefined : keepCurrent(environment);
  }, []);
}

function keepCurrent(environment: Promise<ServerEnvironment>): () => void {
  async function check() {
    const deployment = await environment;
    void checkForceAppUpdate(true);
    // A check that fails changes nothing: the next return tries again.
    await checkOverTheAirUpdate(deployment).catch(() => undefined);
  }

  void environment.then(recordAppVersions);
  void check();
  const activation = AppState.addEventListener('change', (state) => {
    if (state === 'active') void check();
  });
  return () => activation.remove();
}
