import { tellKit } from './kitCall';

const MOST_WAITING = 100;

/**
 * A kit whose script is loaded later than it is first used. Calls wait for it in their order, and are
 * dropped when it cannot be loaded (a content blocker, a lost connection).
 */
export function queueFor<Kit>(load: () => Promise<Kit>) {
  let kit: Kit | undefined;
  let hasFailed = false;
  const waiting: ((kit: Kit) => void)[] = [];

  return {
    call(tell: (kit: Kit) => void): void {
      const loaded = kit;
      if (loaded) tellKit(() => tell(loaded));
      else if (!hasFailed && waiting.length < MOST_WAITING) waiting.push(tell);
    },
    async load(): Promise<void> {
      try {
        const loaded = await load();
        kit = loaded;
        for (const tell of waiting) tellKit(() => tell(loaded));
      } catch (failure) {
        hasFailed = true;
        if (__DEV__) console.warn('An outside kit could not be loaded.', failure);
      }
      waiting.length = 0;
    },
  };
}
