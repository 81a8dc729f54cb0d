import { callSdk } from './callSdk';

const MAX_QUEUED_CALLS = 100;

/**
 * For an SDK that is used before its script is loaded. Queues the calls, and runs them in order after the load.
 * If the script can't be loaded, for example because of a content blocker, all calls are dropped.
 */
export function createSdkQueue<Sdk>(loadSdk: () => Promise<Sdk>) {
  let loadedSdk: Sdk | undefined;
  let hasFailed = false;
  const queue: ((sdk: Sdk) => void)[] = [];

  return {
    call(run: (sdk: Sdk) => void): void {
      const sdk = loadedSdk;
      if (sdk) callSdk(() => run(sdk));
      else if (!hasFailed && queue.length < MAX_QUEUED_CALLS) queue.push(run);
    },
    async load(): Promise<void> {
      try {
        const sdk = await loadSdk();
        loadedSdk = sdk;
        for (const run of queue) callSdk(() => run(sdk));
      } catch (failure) {
        hasFailed = true;
        if (__DEV__) console.warn('An outside SDK could not be loaded.', failure);
      }
      queue.length = 0;
    },
  };
}
