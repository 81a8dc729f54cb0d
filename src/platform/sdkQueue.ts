import { callSdk } from './callSdk';

const MAX_QUEUED_CALLS = 100;

/**
 * Lets the app call an SDK before its script is loaded. The calls wait in a queue, and run as soon as the script is
 * there. If the script can't be loaded, the calls are dropped.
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
