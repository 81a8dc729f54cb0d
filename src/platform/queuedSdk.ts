import { callSdk } from './callSdk';

const MOST_WAITING = 100;

/**
 * An SDK whose script is loaded later than it is first used. Calls wait for it in their order, and are
 * dropped when it cannot be loaded (a content blocker, a lost connection).
 */
export function queueFor<Sdk>(load: () => Promise<Sdk>) {
  let sdk: Sdk | undefined;
  let hasFailed = false;
  const waiting: ((sdk: Sdk) => void)[] = [];

  return {
    call(tell: (sdk: Sdk) => void): void {
      const loaded = sdk;
      if (loaded) callSdk(() => tell(loaded));
      else if (!hasFailed && waiting.length < MOST_WAITING) waiting.push(tell);
    },
    async load(): Promise<void> {
      try {
        const loaded = await load();
        sdk = loaded;
        for (const tell of waiting) callSdk(() => tell(loaded));
      } catch (failure) {
        hasFailed = true;
        if (__DEV__) console.warn('An outside SDK could not be loaded.', failure);
      }
      waiting.length = 0;
    },
  };
}
